#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool Leagues(IGameSettingsService& settings) { return settings.GetBool("leaderboards_feature", true); }
// The last place of each prize.
inline std::vector<int> PrizePlaces(IGameSettingsService& settings) { return settings.GetInts("season_reward_by_position", "1;5;20"); }

}  // namespace Vandrel::Switches
