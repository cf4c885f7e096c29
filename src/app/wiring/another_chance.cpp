#include "wiring.h"

#include "modes/parts.h"

static const Wiring anotherChance("another_chance", [] { Vandrel::Modes::AnotherChance::RegisterAnotherChance(); });
