#pragma once

#include "economy/user_resources.h"
#include "logic/turn/grid_tiles.h"
#include "streams/broker.h"

namespace Vandrel::Hex {

// Pays what a tile holds. The tile is empty in the same frame, so that nothing is lost or taken twice if the program ends.
class WinTileReward {
public:
    WinTileReward(std::shared_ptr<LevelInPlay> level, std::shared_ptr<HexGameConfig> config, MessageBroker eventBus,
                  std::shared_ptr<GridTilesService> tiles, std::shared_ptr<Economy::IUserResources> resources,
                  std::shared_ptr<IShowRewardsScreenGateway> chests)
        : _level(std::move(level)), _config(std::move(config)), _eventBus(std::move(eventBus)), _tiles(std::move(tiles)),
          _resources(std::move(resources)), _chests(std::move(chests)) {}
    Observable<Unit> Do(const RewardTileSelectedEvent& event);  // a chest's popup takes its time

private:
    Observable<Unit> Pay(const std::vector<Shell::Reward>& rewards, bool isChest);

    std::shared_ptr<LevelInPlay> _level;
    std::shared_ptr<HexGameConfig> _config;
    MessageBroker _eventBus;
    std::shared_ptr<GridTilesService> _tiles;
    std::shared_ptr<Economy::IUserResources> _resources;
    std::shared_ptr<IShowRewardsScreenGateway> _chests;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
