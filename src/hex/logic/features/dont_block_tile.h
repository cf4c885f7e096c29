#pragma once

#include "logic/turn/grid_tiles.h"

namespace Vandrel::Hex {

// A wrong answer closes its tile.
class DontBlockTileOffer {
public:
    DontBlockTileOffer(std::shared_ptr<LevelInPlay> level, std::shared_ptr<ICoreGameplayEventBus> eventBus, std::shared_ptr<GridTilesService> tiles);

private:
    Lifetime _life;
};

}  // namespace Vandrel::Hex
