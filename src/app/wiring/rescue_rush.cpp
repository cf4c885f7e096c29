#include "wiring.h"

#include "modes/register.h"

static const Wiring rescueRush("rescue_rush", [] { Vandrel::Modes::RescueRush::RegisterRescueRush(); });
