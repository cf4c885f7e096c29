#pragma once

#include "analytics/event_tagger.h"

namespace Vandrel::Board {

// What analytics hears with every event of a level: which one it is, and how often it was played.
inline Analytics::Properties LevelParameters(int board, int level, int timesPlayed) {
    return {{"board_id", board},
            {"level_number", level},
            {"times_played", timesPlayed},
            {"level_id", std::to_string(level) + "-" + std::to_string(timesPlayed)}};
}

}  // namespace Vandrel::Board
