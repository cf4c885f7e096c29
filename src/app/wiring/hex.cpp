#include "wiring.h"

#include "hex/register.h"

static const Wiring hex("hex", [] { Vandrel::Hex::RegisterHex(); });
