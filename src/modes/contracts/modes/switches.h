#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool Temple(IGameSettingsService& settings) { return settings.GetBool("temple_trial_enabled", true); }
inline int TempleResetHour(IGameSettingsService& settings) { return settings.GetInt("temple_trial_reset_hour", 22); }
inline bool CustomWheels(IGameSettingsService& settings) { return settings.GetBool("custom_roulettes", false); }
inline bool RescueRush(IGameSettingsService& settings) { return settings.GetBool("rescue_rush_enabled", false); }
inline bool EasyQuestionForAnotherChance(IGameSettingsService& settings) { return settings.GetBool("easy_question_for_another_chance", false); }

}  // namespace Vandrel::Switches
