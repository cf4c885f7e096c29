#include "wiring.h"

#include "collectibles/register.h"

static const Wiring collectibles("collectibles", [] { Vandrel::Collectibles::RegisterCollectibles(); });
