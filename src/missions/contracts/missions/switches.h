#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool Missions(IGameSettingsService& settings) { return settings.GetBool("missions_feature", true); }
inline std::string TopicMissionsId(IGameSettingsService& settings) {
    return settings.GetString("topic_missions_feature_id", "");
}  // empty: there are none
inline int MedalsForWheel(IGameSettingsService& settings) {
    return settings.GetInt("trophies_instead_of_roulettes", 15);
}  // while nobody could use a wheel

}  // namespace Vandrel::Switches
