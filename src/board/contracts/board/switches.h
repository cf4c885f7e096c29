#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool Replays(IGameSettingsService& settings) { return settings.GetBool("replay_level_enabled", false); }  // of won levels
inline bool BonusLevels(IGameSettingsService& settings) { return settings.GetBool("bonus_level_enabled", false); }
inline std::string BonusLevelId(IGameSettingsService& settings) { return settings.GetString("bonus_level_id", "BONUS_LEVEL"); }
inline bool AttemptsSoldBeforeStreaks(IGameSettingsService& settings) { return settings.GetBool("pre_sale_attempts_in_streaks", false); }
inline int AnotherChancePrice(IGameSettingsService& settings) { return settings.GetInt("cart_another_chance_base_price", 50); }  // coins

}  // namespace Vandrel::Switches
