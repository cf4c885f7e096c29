#include "logic/services/cheats.h"

#include "board/level_tile.h"
#include "logic/domain/tiles.h"

namespace Vandrel::Board {

void CheatService::AdvanceLevel(int amountOfLevels) {
    if (amountOfLevels < 1) return;
    const std::vector<Ref<ITile>> tiles = _tiles->GetAll();
    int levels = 0;
    for (int at = _player->Get().Position + 1; at < int(tiles.size()); ++at) {
        const TileType type = tiles[std::size_t(at)]->GetTileType();
        if (type != TileType::Path) ++levels;
        if (levels == amountOfLevels || type == TileType::Finish) return TeleportPlayerTo(at);
    }
}

void CheatService::ProcessTeleport(const Ref<ITile>& tile) {
    const int index = TilePositions(_tiles).CalculateTileIndex(tile);
    if (index < 0 || !HasBoard()) return;
    _advancePlayer->Execute(index - _player->Get().Position).Last().Subscribe(_life, [this](const Ref<ITile>& reached) {
        SavePositionAndLevelInRepository(TilePositions(_tiles).CalculateTileIndex(reached));  // a walk counts as one level
        _screen.Rest();
    });
}

void CheatService::CheatToFirstTile() {
    const std::vector<Ref<ITile>> tiles = _tiles->GetAll();
    for (const Ref<ITile>& tile : tiles) tile->ResetAnimation();
    const auto first = std::find_if(tiles.begin(), tiles.end(), [](const Ref<ITile>& tile) { return tile->GetTileType() == TileType::Question; });
    if (first != tiles.end()) TeleportPlayerTo(int(first - tiles.begin()));
}

void CheatService::TeleportToLast(TileType type) {
    const std::vector<Ref<ITile>> all = _tiles->GetAllOfType(type);
    if (!all.empty()) TeleportPlayerTo(TilePositions(_tiles).CalculateTileIndex(all.back()));
}

void CheatService::TeleportPlayerTo(int index) {
    if (!HasBoard()) return;
    _playerViews->Get()->TeleportTo(_tiles->GetTile(index)->GetPivotPosition(), [this, index] { SavePositionAndLevelInRepository(index); });
    _screen.Rest();
    if (const Ref<ICameraView> camera = _cameraView->Get()) camera->CenterCamera().Subscribe(_life);
}

// Whoever stands on the finish has won the level before it.
void CheatService::SavePositionAndLevelInRepository(int index) {
    const Ref<ITile> tile = _tiles->GetTile(index);
    const int level = tile->GetTileType() == TileType::Finish ? _tiles->GetTile(index - 1)->GetLevelNumber() + 1 : tile->GetLevelNumber();
    _player->SetLastLevel(level - 1);
    _player->SetLevel(level);
    _player->SetPosition(index);
    for (const Ref<ITile>& one : _tiles->GetAll()) {
        if (const Ref<ILevelTile> levelTile = one.As<ILevelTile>()) levelTile->SetAppearance();
    }
}

void CheatService::AdvanceMap() {
    const Player before = _player->Get();
    if (!HasBoard() || !_boards->GetNextBoard(before.MapId())) return;
    _player->SetLevel(1);
    _player->SetMap(before.MapNumber() + 1);
    _screen.Load();
    CheatToFirstTile();
}

}  // namespace Vandrel::Board
