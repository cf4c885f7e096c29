#pragma once

#include "logic/turn/grid_tiles.h"
#include "logic/turn/tiles_interactability.h"
#include "streams/broker.h"

namespace Vandrel::Hex {

// What follows a wrong answer: an idol mends the tile, or the player may pay to keep it open where it matters, or it closes.
class DontBlockTileOffer {
public:
    DontBlockTileOffer(std::shared_ptr<LevelInPlay> level, std::shared_ptr<HexGameConfig> config, MessageBroker eventBus,
                       std::shared_ptr<TilesInteractabilityService> touches, std::shared_ptr<GridTilesService> tiles,
                       std::shared_ptr<IHexGameplayNavigator> navigator, std::shared_ptr<ICoreGameplayIdolGateway> idol);

private:
    Observable<DontBlockTileChoice> Offer(Coordinates at);
    std::string SkinOf(Coordinates at) const;
    void Apply(DontBlockTileChoice choice, Coordinates at);

    std::shared_ptr<LevelInPlay> _level;
    std::shared_ptr<HexGameConfig> _config;
    std::shared_ptr<GridTilesService> _tiles;
    std::shared_ptr<IHexGameplayNavigator> _navigator;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
