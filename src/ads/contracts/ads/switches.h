#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline int FirstLevelWithInterstitials(IGameSettingsService& settings) { return settings.GetInt("interstitials_start_at_level", 1); }

}  // namespace Vandrel::Switches
