#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool Retries(IGameSettingsService& settings) { return settings.GetBool("retries_feature", false); }

}  // namespace Vandrel::Switches
