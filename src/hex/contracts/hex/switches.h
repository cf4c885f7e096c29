#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool HexLevels(IGameSettingsService& settings) { return settings.GetBool("hex_level_enabled", false); }
inline bool HexChained(IGameSettingsService& settings) { return settings.GetBool("hex_chained_enabled", false); }
inline bool HexChainedRetries(IGameSettingsService& settings) { return settings.GetBool("hex_chained_retries_enabled", false); }

}  // namespace Vandrel::Switches
