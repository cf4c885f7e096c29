#include "wiring.h"

#include "analytics/register.h"

static const Wiring analytics("analytics", [] { Vandrel::Analytics::RegisterAnalytics(); });
