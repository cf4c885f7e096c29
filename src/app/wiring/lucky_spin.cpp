#include "wiring.h"

#include "lucky_spin/register.h"

static const Wiring luckySpin("lucky_spin", [] { Vandrel::LuckySpin::RegisterLuckySpin(); });
