#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool Missions(IGameSettingsService& settings) { return settings.GetBool("missions_feature", true); }
// Empty: there are none.
inline std::string TopicMissionsId(IGameSettingsService& settings) { return settings.GetString("topic_missions_feature_id", ""); }
// While nobody could use a wheel.
inline int MedalsForWheel(IGameSettingsService& settings) { return settings.GetInt("trophies_instead_of_roulettes", 15); }

}  // namespace Vandrel::Switches
