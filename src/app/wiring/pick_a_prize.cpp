#include "wiring.h"

#include "pick_a_prize/register.h"

static const Wiring pickAPrize("pick_a_prize", [] { Vandrel::PickAPrize::RegisterPickAPrize(); });
