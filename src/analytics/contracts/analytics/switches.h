#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool ConversionValue(IGameSettingsService& settings) { return settings.GetBool("conversion_value_feature", false); }
inline double StoreProfitShare(IGameSettingsService& settings) { return settings.GetDouble("store_profit_percentage", 0.0); }

}  // namespace Vandrel::Switches
