#include "wiring.h"

#include "economy/register.h"

static const Wiring economy("economy", [] { Vandrel::Economy::RegisterEconomy(); });
