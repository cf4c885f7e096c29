#include "wiring.h"

#include "modes/parts.h"

static const Wiring rescueRush("rescue_rush", [] { Vandrel::Modes::RescueRush::RegisterRescueRush(); });
