#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool LuckySpin(IGameSettingsService& settings) {
    return !settings.GetBool("bonus_enabled", true) && settings.GetBool("lucky_spin_enabled", false);
}

}  // namespace Vandrel::Switches
