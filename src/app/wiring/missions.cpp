#include "wiring.h"

#include "missions/register.h"

static const Wiring missions("missions", [] { Vandrel::Missions::RegisterMissions(); });
