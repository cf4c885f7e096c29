#pragma once

#include "logic/domain/tile.h"
#include "streams/maybe.h"

namespace Vandrel::Hex {

// The tiles of a map, full to its corners: places that aren't part of it hold invisible tiles. Lists go column by column,
// each from below. What asks for a tile outside throws std::out_of_range.
class HexagonalGrid {
public:
    HexagonalGrid() = default;
    HexagonalGrid(int columns, int rows);
    HexagonalGrid(const std::vector<TileConfigurationDTO>& tiles, HexGameConfig& config);  // throws on places that no map has
    std::vector<TileConfigurationDTO> GetDtos() const;

    int Columns() const { return _columns; }
    int Rows() const { return _rows; }
    bool IsValid(Coordinates at) const { return at.X >= 0 && at.X < _columns && at.Y >= 0 && at.Y < _rows; }
    const Tile& GetTile(Coordinates at) const { return _tiles.at(Index(at)); }
    void SetTile(Coordinates at, Tile tile) { _tiles.at(Index(at)) = std::move(tile); }
    // Gives the tile as it is then.
    template <class F>
    const Tile& UpdateTile(Coordinates at, F change) {
        Tile& tile = _tiles.at(Index(at));
        change(tile);
        return tile;
    }

    // keeps(Coordinates, const Tile&)
    template <class F>
    std::vector<Coordinates> Where(F keeps) const {
        std::vector<Coordinates> found;
        Coordinates at;
        for (const Tile& tile : _tiles) {
            if (keeps(at, tile)) found.push_back(at);
            at = at.Y + 1 < _rows ? Coordinates{at.X, at.Y + 1} : Coordinates{at.X + 1, 0};
        }
        return found;
    }
    template <class F>
    Maybe<Coordinates> Find(F fits) const {
        for (std::size_t i = 0; i < _tiles.size(); ++i)
            if (fits(_tiles[i])) return Coordinates{int(i) / _rows, int(i) % _rows};
        return Nothing;
    }
    Maybe<Coordinates> Find(TileKind kind) const {
        return Find([kind](const Tile& tile) { return tile.Is(kind); });
    }
    std::vector<Coordinates> GetTilesCoordinates() const;

    // In the order of Coordinates::Neighbours.
    std::vector<Coordinates> GetNeighboursCoordinates(Coordinates of) const;
    std::vector<Coordinates> GetAccessibleNeighboursCoordinates(Coordinates of) const;
    std::vector<Coordinates> GetCompletedNeighboursCoordinatesBy(Coordinates to) const;  // without the gate
    bool AreNeighbours(Coordinates one, Coordinates other) const;
    // The chain of a tile, or the tile alone.
    std::vector<Coordinates> GetChain(Coordinates of) const;
    // What comes out of the fog, and can be reached, around a tile: its neighbours; on chained levels also its chain with
    // all neighbours, and the chains of these.
    std::vector<Coordinates> GetGroupedCoordinatesToUnFog(Coordinates around) const;

    std::vector<Coordinates> GetBlast(Coordinates of) const;  // what a bomb there reaches; empty: there is none

    bool operator==(const HexagonalGrid&) const = default;

private:
    std::size_t Index(Coordinates at) const;

    int _columns = 0, _rows = 0;
    std::vector<Tile> _tiles;
};

}  // namespace Vandrel::Hex
