#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool Onboarding(IGameSettingsService& settings) { return settings.GetBool("onboarding_enabled", false); }

}  // namespace Vandrel::Switches
