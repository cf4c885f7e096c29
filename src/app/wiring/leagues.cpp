#include "wiring.h"

#include "leagues/register.h"

static const Wiring leagues("leagues", [] { Vandrel::Leagues::RegisterLeagues(); });
