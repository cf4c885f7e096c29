#pragma once

#include "board/tile.h"

namespace Vandrel::Board {

// Moves the player about the board, for whoever tries the game out. Without a board nothing happens.
class ICheatService {
public:
    virtual ~ICheatService() = default;
    virtual bool HasBoard() = 0;                               // in sight, and loaded
    virtual void AdvanceLevel(int amountOfLevels) = 0;         // as far as the finish
    virtual void ProcessTeleport(const Ref<ITile>& tile) = 0;  // the pawn walks there
    virtual void CheatToLastTile() = 0;
    virtual void CheatToFirstTile() = 0;
    virtual void CheatToFinishTile() = 0;
    virtual void AdvanceMap() = 0;  // to the first level of the next board
};

}  // namespace Vandrel::Board

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Board::ICheatService> CheatService{"ServiceProvider.CheatService"};
}
