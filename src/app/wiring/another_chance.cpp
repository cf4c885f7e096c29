#include "wiring.h"

#include "modes/register.h"

static const Wiring anotherChance("another_chance", [] { Vandrel::Modes::AnotherChance::RegisterAnotherChance(); });
