#pragma once

#include "hex/tile_events.h"
#include "logic/domain/grid.h"

// Events that carry tiles, for whoever draws them.
namespace Vandrel::Hex {

struct GridCreatedEvent {  // the map is to be drawn; the curtain may still be closing
    HexagonalGrid Grid;
    Coordinates StartCoordinates;
};
struct InitialStateTileEvent {  // a tile has been drawn for the first time
    Hex::Tile Tile;
    Hex::Coordinates Coordinates;
};
struct GridUpdatedEvent {
    std::map<Coordinates, Tile> UpdatedTiles;
    bool ForceSetInteractable = false;  // all of them can be touched now
    const Tile* TryToGetTile(Coordinates at) const {
        const auto found = UpdatedTiles.find(at);
        return found == UpdatedTiles.end() ? nullptr : &found->second;
    }
};

// A reward leaves its tile, out of a chest with a popup of its own.
inline RewardTileSelectedEvent RewardOf(Coordinates at, const Tile& tile, bool isChest) {
    RewardTileSelectedEvent reward{{}, at, isChest};
    for (const auto& [item, amount] : tile.GetRewards()) reward.Rewards.push_back({item, amount});
    return reward;
}

}  // namespace Vandrel::Hex
