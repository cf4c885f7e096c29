#pragma once

#include "views/movement/movements.h"
#include "views/movement/player_view.h"

// For boards with a second pawn, and for pawns that jump to their tile at once.
namespace Vandrel::Board {

class IGameConfig;

// Shows the pawn, then puts it on its tile at once.
class TeleportMovement final : public Component, public ITileMovementBehaviour {
public:
    void Init(const Ref<IPlayerView>& userView, const BoardScroll& camera, const TilesAround& tiles, std::shared_ptr<IGameConfig> gameConfig);
    Observable<Ref<ITile>> Execute(int currentPosition, int targetPosition) override;

private:
    Ref<IPlayerView> _userView;
    BoardScroll _camera;
    TilesAround _tiles;
    std::shared_ptr<IGameConfig> _gameConfig;
};

// Of two pawns the lower one stands in front.
class OnViewPositionChange final {
public:
    OnViewPositionChange(const Ref<IPlayerView>& userView, const Ref<IPlayerView>& opponentView) : _userView(userView), _opponentView(opponentView) {}
    Observable<Vec2> Execute();

private:
    Ref<IPlayerView> _userView, _opponentView;
};

// The figure of whom the player is up against.
class OpponentSkinView final : public PlayerSkinView {
    void OnStarted() override { Dress(); }
};

}  // namespace Vandrel::Board
