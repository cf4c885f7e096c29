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

}  // namespace Vandrel::Hex
