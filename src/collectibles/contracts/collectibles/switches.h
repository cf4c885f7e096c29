#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool Topics(IGameSettingsService& settings) { return settings.GetBool("enable_topics", false); }
inline bool Pawns(IGameSettingsService& settings) { return settings.GetBool("pawn_feature", false); }
inline bool Collectibles(IGameSettingsService& settings) { return settings.GetBool("frame_feature", false) || Pawns(settings); }

}  // namespace Vandrel::Switches
