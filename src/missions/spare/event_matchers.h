#pragma once

#include "play/game_events.h"

namespace Vandrel::Missions {

// What two more events of the game contribute, for servers with missions that count them. This game's has none, and isn't told.
Maybe<MissionEvent> MatchUncountedEvent(const Event& event);

}  // namespace Vandrel::Missions
