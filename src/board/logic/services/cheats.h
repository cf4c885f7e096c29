#pragma once

#include "board/boards.h"
#include "board/camera.h"
#include "board/cheats.h"
#include "board/movement.h"
#include "board/pawn.h"
#include "board/player.h"
#include "streams/lifetime.h"

namespace Vandrel::Board {

class CheatService final : public ICheatService {
public:
    // What the loaded board's screen does for it.
    struct Screen {
        std::function<bool()> IsThere;  // false: it isn't loaded, or another tab lies over it
        std::function<void()> Load;     // the board of the player's map
        std::function<void()> Rest;     // and offers the level under the pawn
    };
    CheatService(std::shared_ptr<ITileRepository> tiles, std::shared_ptr<IPlayerGateway> player, std::shared_ptr<IAdvancePlayer> advancePlayer,
                 std::shared_ptr<PlayerViewRepository> playerViews, std::shared_ptr<CameraViewSlot> cameraView, std::shared_ptr<IBoardService> boards,
                 Screen screen)
        : _tiles(std::move(tiles)), _player(std::move(player)), _advancePlayer(std::move(advancePlayer)), _playerViews(std::move(playerViews)),
          _cameraView(std::move(cameraView)), _boards(std::move(boards)), _screen(std::move(screen)) {}

    bool HasBoard() override { return _playerViews->Get().Present() && _screen.IsThere(); }
    void AdvanceLevel(int amountOfLevels) override;
    void ProcessTeleport(const Ref<ITile>& tile) override;
    void CheatToLastTile() override { TeleportToLast(TileType::Question); }
    void CheatToFirstTile() override;
    void CheatToFinishTile() override { TeleportToLast(TileType::Finish); }
    void AdvanceMap() override;

private:
    void TeleportToLast(TileType type);
    void TeleportPlayerTo(int index);
    void SavePositionAndLevelInRepository(int index);

    std::shared_ptr<ITileRepository> _tiles;
    std::shared_ptr<IPlayerGateway> _player;
    std::shared_ptr<IAdvancePlayer> _advancePlayer;
    std::shared_ptr<PlayerViewRepository> _playerViews;
    std::shared_ptr<CameraViewSlot> _cameraView;
    std::shared_ptr<IBoardService> _boards;
    Screen _screen;
    Lifetime _life;
};

}  // namespace Vandrel::Board
