#pragma once

#include "board/movement.h"
#include "views/movement/board_scroll.h"
#include "views/movement/player_view.h"

namespace Vandrel::Board {

// The tiles around the pawn, which change as it moves on.
struct TilesAround {
    std::shared_ptr<ITileRepository> Tiles;
    std::shared_ptr<ITileAlphaUpdater> Alpha;
    std::shared_ptr<ITileColorUpdater> Color;
    void UpdateTilesAlpha(int playerPosition) const;
    void UpdateTilesColor(int playerPosition) const;
};

// The pawn's place in its parent: now, then each change, looked at once a frame.
Observable<Vec2> OnUserViewPositionChange(const Ref<IPlayerView>& view);
// Turns the pawn to where it goes; steps straight up or down don't turn it.
void UpdateUserViewFlip(const Ref<IPlayerView>& view, Vec2 localPosition);

// Walks the pawn tile by tile, with the board following it. One walk at a time.
class LinearMovement final : public Component, public ITileMovementBehaviour {
public:
    void Init(const TilesAround& tiles, const Ref<IPlayerView>& userView);  // at each load of a board
    Observable<Ref<ITile>> Execute(int currentPosition, int targetPosition) override;
    void UpdateTilesAlpha(int playerPosition) { _tiles.UpdateTilesAlpha(playerPosition); }
    void UpdateTileColor(int playerPosition) { _tiles.UpdateTilesColor(playerPosition); }

private:
    void Watch();
    void GoAlong(const Ref<SceneObject>& target, Vec2 way, int steps);
    void StopCameraFollow();

    Ref<ScrollView> _scrollRect = Field("scrollRect", &_scrollRect);
    Ref<SceneObject> _scrollContent = Field("scrollContent", &_scrollContent);
    Ref<SceneObject> _cameraPlayableArea = Field("cameraPlayableArea", &_cameraPlayableArea);
    Ref<SceneObject> _cameraCenterArea = Field("cameraCenterArea", &_cameraCenterArea);
    BoardScroll _camera;
    Ref<IPlayerView> _userView;
    TilesAround _tiles;
    Subscription _cameraFollow, _goingAlong;
    Disposer _watch;
};

// One hop over all that lies between.
class JumpMovement final : public ITileMovementBehaviour {
public:
    JumpMovement(const Ref<IPlayerView>& userView, TilesAround tiles) : _userView(userView), _tiles(std::move(tiles)) {}
    Observable<Ref<ITile>> Execute(int currentPosition, int targetPosition) override;

private:
    Ref<IPlayerView> _userView;
    TilesAround _tiles;
};

class JumpPlayerMovementFactory final : public IJumpPlayerMovementFactory {
public:
    JumpPlayerMovementFactory(std::shared_ptr<PlayerViewRepository> playerViews, TilesAround tiles)
        : _playerViews(std::move(playerViews)), _tiles(std::move(tiles)) {}
    std::shared_ptr<ITileMovementBehaviour> Fabricate() override;  // throws without a pawn

private:
    std::shared_ptr<PlayerViewRepository> _playerViews;
    TilesAround _tiles;
};

}  // namespace Vandrel::Board
