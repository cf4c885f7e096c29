#include "board/player.h"

namespace Vandrel::Board {

std::string Player::ToString() const {
    return "Player [position: " + std::to_string(Position) + ", map: " + std::to_string(_map) + ", level: " + std::to_string(Level) +
           ", highestLevelCompleted: " + std::to_string(HighestLevelCompleted) + "]";
}

}  // namespace Vandrel::Board
