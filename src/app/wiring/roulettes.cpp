#include "wiring.h"

#include "modes/register.h"

static const Wiring roulettes("roulettes", [] { Vandrel::Modes::Roulettes::RegisterRoulettes(); });
