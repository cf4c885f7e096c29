#include "logic/domain/grid.h"

namespace Vandrel::Hex {
namespace {
constexpr int Largest = 32;  // columns or rows of any map
}

HexagonalGrid::HexagonalGrid(int columns, int rows) : _columns(columns), _rows(rows), _tiles(std::size_t(columns * rows)) {}

HexagonalGrid::HexagonalGrid(const std::vector<TileConfigurationDTO>& tiles, HexGameConfig& config) {
    for (const auto& [at, type, properties, rewards, state] : tiles) {
        if (at.X < 0 || at.Y < 0 || at.X >= Largest || at.Y >= Largest) throw std::out_of_range("no map has a tile at " + at.ToString());
        _columns = std::max(_columns, at.X + 1);
        _rows = std::max(_rows, at.Y + 1);
    }
    _tiles.resize(std::size_t(_columns * _rows));
    for (const TileConfigurationDTO& tile : tiles) SetTile(tile.coordinates, Tile(tile, config));
}

std::vector<TileConfigurationDTO> HexagonalGrid::GetDtos() const {
    std::vector<TileConfigurationDTO> dtos;
    for (const Coordinates at : GetTilesCoordinates()) dtos.push_back(GetTile(at).GetDTO(at));
    return dtos;
}

std::size_t HexagonalGrid::Index(Coordinates at) const {
    if (!IsValid(at)) throw std::out_of_range("the map has no tile at " + at.ToString());
    return std::size_t(at.X * _rows + at.Y);
}

std::vector<Coordinates> HexagonalGrid::GetTilesCoordinates() const {
    std::vector<Coordinates> all;
    for (int x = 0; x < _columns; ++x)
        for (int y = 0; y < _rows; ++y) all.push_back({x, y});
    return all;
}

std::vector<Coordinates> HexagonalGrid::GetNeighboursCoordinates(Coordinates of) const {
    std::vector<Coordinates> inside;
    for (const Coordinates next : of.Neighbours())
        if (IsValid(next)) inside.push_back(next);
    return inside;
}

std::vector<Coordinates> HexagonalGrid::GetAccessibleNeighboursCoordinates(Coordinates of) const {
    std::vector<Coordinates> accessible = GetNeighboursCoordinates(of);
    std::erase_if(accessible, [this](Coordinates next) { return !GetTile(next).IsAccessible(); });
    return accessible;
}

std::vector<Coordinates> HexagonalGrid::GetCompletedNeighboursCoordinatesBy(Coordinates to) const {
    std::vector<Coordinates> completed = GetNeighboursCoordinates(to);
    std::erase_if(completed, [this](Coordinates next) { return !GetTile(next).IsCompleted() || GetTile(next).Is(TileKind::End); });
    return completed;
}

bool HexagonalGrid::AreNeighbours(Coordinates one, Coordinates other) const {
    const std::vector<Coordinates> around = GetNeighboursCoordinates(one);
    return std::find(around.begin(), around.end(), other) != around.end();
}

std::vector<Coordinates> HexagonalGrid::GetChain(Coordinates of) const {
    const std::string group = GetTile(of).GetGroupId();
    if (group.empty()) return {of};
    return Where([&](Coordinates, const Tile& tile) { return tile.GetGroupId() == group; });
}

std::vector<Coordinates> HexagonalGrid::GetGroupedCoordinatesToUnFog(Coordinates around) const {
    std::vector<Coordinates> found;
    const auto add = [&found](const std::vector<Coordinates>& more) {
        for (const Coordinates at : more)
            if (std::find(found.begin(), found.end(), at) == found.end()) found.push_back(at);
    };
    const std::vector<Coordinates> chain = GetChain(around);
    add(GetAccessibleNeighboursCoordinates(around));
    if (chain.size() > 1) add(chain);
    for (const Coordinates link : chain)
        for (const Coordinates next : GetAccessibleNeighboursCoordinates(link)) add(GetChain(next));
    return found;
}

std::vector<Coordinates> HexagonalGrid::GetBlast(Coordinates of) const {
    if (GetTile(of).Is(TileKind::RadialBomb)) return GetAccessibleNeighboursCoordinates(of);
    if (!GetTile(of).Is(TileKind::Bomb)) return {};
    return Where([of](Coordinates at, const Tile& tile) { return at.X == of.X && tile.IsAccessible(); });
}

}  // namespace Vandrel::Hex
