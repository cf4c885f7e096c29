#include "wiring.h"

#include "devtools/register.h"

static const Wiring devtools("devtools", [] { Vandrel::Devtools::RegisterDevtools(); });
