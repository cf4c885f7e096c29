#include "wiring.h"

#include "ads/register.h"

static const Wiring ads("ads", [] { Vandrel::Ads::RegisterAds(); });
