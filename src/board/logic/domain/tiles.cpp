#include "logic/domain/tiles.h"

#include "engine/log.h"

namespace Vandrel::Board {

namespace {

template <class F>
std::vector<int> Positions(ITileRepository& tiles, F fits) {
    std::vector<int> positions;
    int position = 0;
    for (const Ref<ITile>& tile : tiles.GetAll()) {
        if (fits(*tile)) positions.push_back(position);
        ++position;
    }
    return positions;
}

}  // namespace

const std::vector<Ref<ITile>>& TileRepository::Living() {
    if (!_tiles.empty() && !_tiles.front()) _tiles.clear();
    return _tiles;
}

std::vector<Ref<ITile>> TileRepository::GetAllOfType(TileType tileType) {
    std::vector<Ref<ITile>> found;
    for (const Ref<ITile>& tile : Living())
        if (tile->GetTileType() == tileType) found.push_back(tile);
    return found;
}

int TileRepository::GetPositionFromLevel(int level) {
    if (Living().empty()) return 0;
    for (std::size_t i = 0; i < _tiles.size(); ++i)
        if (_tiles[i]->GetLevelNumber() == level) return static_cast<int>(i);
    return -1;
}

std::vector<int> TilePositions::Blockers() const {
    return Positions(*_tiles, [](ITile& tile) { return tile.IsMovementBlocker(); });
}
std::vector<int> TilePositions::Decorations() const {
    return Positions(*_tiles, [](ITile& tile) { return tile.GetTileType() == TileType::Decoration; });
}
int TilePositions::Finish() const {
    const auto finishes = Positions(*_tiles, [](ITile& tile) { return tile.GetTileType() == TileType::Finish; });
    if (finishes.empty()) throw std::logic_error("The tile provider don't find a finishTile");
    return finishes.front();
}

int TilePositions::CalculateTileIndex(const Ref<ITile>& tile) const {
    const auto tiles = _tiles->GetAll();
    const auto found = std::find(tiles.begin(), tiles.end(), tile);
    if (found != tiles.end()) return static_cast<int>(found - tiles.begin());
    Log(Severity::Warning, std::string("a tile isn't on this board: ") + (tile ? "level " + std::to_string(tile->GetLevelNumber()) : "absent"));
    return -1;
}

int TilePositions::CalculateTileNumber(int position) const {
    const auto decorations = Decorations();
    if (std::binary_search(decorations.begin(), decorations.end(), position))
        throw std::logic_error("Cannot call this on a decoration tile or choosePathTile.");
    return position - static_cast<int>(std::lower_bound(decorations.begin(), decorations.end(), position) - decorations.begin());
}

int TilePositions::StepOverDecorations(int current, int target) const {
    const auto decorations = Decorations();
    for (int counted = 0;;) {
        const auto passed =
            static_cast<int>(std::count_if(decorations.begin(), decorations.end(), [&](int d) { return current < d && d <= target; }));
        if (passed <= counted) return target;
        target += passed - counted;
        counted = passed;
    }
}

int TilePositions::CalculateTargetTilePosition(int current, int target) const {
    const int end = StepOverDecorations(current, target);
    for (const int blocker : Blockers())
        if (current < blocker && blocker <= end) return blocker;
    return end;
}

int TilePositions::CalculateWaypointPosition(int current, int roll) const {
    const int finish = Finish();
    return current < finish && finish <= current + roll ? finish : StepOverDecorations(current, current + roll);
}

std::vector<Ref<ITile>> TilePositions::GetPathTiles(int start) const {
    const auto tiles = _tiles->GetAll();
    if (start < 0 || static_cast<std::size_t>(start) > tiles.size()) throw std::out_of_range("no tile " + std::to_string(start));
    const auto first = tiles.begin() + start;
    const auto finish = std::find_if(first, tiles.end(), [](const Ref<ITile>& tile) { return tile->GetTileType() == TileType::Finish; });
    if (finish != tiles.end()) return {first, finish + 1};
    return start == 0 && !tiles.empty() ? std::vector{tiles.front()} : std::vector<Ref<ITile>>();
}

void TilePositions::UpdateTilesNumber(const std::vector<Ref<ITile>>& tiles) {
    for (const Ref<ITile>& tile : tiles)
        if (tile->GetTileType() != TileType::Decoration) tile->UpdateTileNumber();
}

}  // namespace Vandrel::Board
