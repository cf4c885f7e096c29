#include "wiring.h"

#include "store/register.h"

static const Wiring store("store", [] { Vandrel::Store::RegisterStore(); });
