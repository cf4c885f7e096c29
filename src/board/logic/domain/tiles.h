#pragma once

#include "board/player.h"
#include "board/tile.h"

namespace Vandrel::Board {

class TileRepository final : public ITileRepository {
public:
    Ref<ITile> GetTile(int currentPosition) override {
        return _tiles.at(currentPosition < 0 ? _tiles.size() - 1 : static_cast<std::size_t>(currentPosition));
    }
    std::vector<Ref<ITile>> GetAll() override { return Living(); }
    std::vector<Ref<ITile>> GetAllOfType(TileType tileType) override;
    void Clear() override { _tiles.clear(); }
    void Add(Ref<ITile> tile) override { _tiles.push_back(std::move(tile)); }
    int GetPositionFromLevel(int level) override;

private:
    const std::vector<Ref<ITile>>& Living();  // none once their board is gone
    std::vector<Ref<ITile>> _tiles;
};

class CurrentTileService final : public ICurrentTileService {
public:
    CurrentTileService(std::shared_ptr<IPlayerGateway> player, std::shared_ptr<ITileRepository> tiles)
        : _player(std::move(player)), _tiles(std::move(tiles)) {}
    Ref<ITile> Get() override { return _tiles->GetTile(_player->Get().Position); }

private:
    std::shared_ptr<IPlayerGateway> _player;
    std::shared_ptr<ITileRepository> _tiles;
};

// Arithmetic of positions on the board at hand. Decorations are stepped over and not counted, blockers stop every move,
// and so does the finish.
class TilePositions {
public:
    explicit TilePositions(std::shared_ptr<ITileRepository> tiles) : _tiles(std::move(tiles)) {}

    std::vector<int> Blockers() const;
    std::vector<int> Decorations() const;
    int Finish() const;  // throws when the board has none

    int CalculateTileIndex(const Ref<ITile>& tile) const;  // -1, with a warning: not on this board
    int CalculateTileNumber(int position) const;           // throws for a decoration
    int CalculateTargetTilePosition(int currentPosition, int targetPosition) const;
    int CalculateWaypointPosition(int currentPosition, int roll) const;
    std::vector<Ref<ITile>> GetPathTiles(int startTileIndex) const;  // from there to the next finish
    static void UpdateTilesNumber(const std::vector<Ref<ITile>>& tiles);

private:
    int StepOverDecorations(int current, int target) const;
    std::shared_ptr<ITileRepository> _tiles;
};

}  // namespace Vandrel::Board
