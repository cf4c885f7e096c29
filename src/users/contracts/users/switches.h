#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

// "facebook", "google" or "apple".
inline bool SignInWith(IGameSettingsService& settings, const std::string& service) { return settings.GetBool("users_ui_" + service + "_on", true); }

}  // namespace Vandrel::Switches
