#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool PickAPrize(IGameSettingsService& settings) { return settings.GetBool("pickaprize_feature", true); }

}  // namespace Vandrel::Switches
