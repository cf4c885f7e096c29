/*
 * Carries out the pawn's moves over the tiles and keeps the board and the tiles' looks in step
 * with them. A walk collects the places from start to target and hands them to the view's MoveTo,
 * whose callbacks update the tiles and emit each one reached. Meanwhile the scroll position is
 * driven either by one tween planned for the whole walk or by a follower that starts when the pawn
 * leaves the playable area. Both subscriptions and the watch belong to the component, so a second
 * walk must not begin before the first completes.
 */
#include "views/movement/movements.h"

#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Board {

// Equals the 0.25 seconds of a hop plus the 0.1 of a pause in player_view.cpp; change them
// together, or the board and the pawn arrive at different times.
constexpr float SecondsPerStep = 0.35f;  // of the pawn

void TilesAround::UpdateTilesAlpha(int playerPosition) const {
    int index = 0;
    for (const Ref<ITile>& tile : Tiles->GetAll()) Alpha->Execute(index++, tile.As<ITileAlphaUpdateable>(), playerPosition);
}

void TilesAround::UpdateTilesColor(int playerPosition) const {
    int index = 0;
    for (const Ref<ITile>& tile : Tiles->GetAll()) Color->Execute(index++, tile.As<ITileColorUpdateable>(), playerPosition);
}

Observable<Vec2> OnUserViewPositionChange(const Ref<IPlayerView>& view) {
    return Observable<Vec2>::Defer([view] {
        return EveryUpdate()
            .Where([view] { return view.Present(); })
            .Select([view] { return view->RectTransform()->LocalPosition(); })
            .StartWith(view->RectTransform()->LocalPosition())
            .DistinctUntilChanged();
    });
}

void UpdateUserViewFlip(const Ref<IPlayerView>& view, Vec2 localPosition) {
    // Relies on the view noting its previous place right before each move: from x = 120 to 118 the
    // way is -2 and the pawn is turned to -1.
    const float way = localPosition.x - view->GetPreviousLocalPosition().x;
    if (std::abs(way) < 0.001f) return;
    const int flip = way >= 0 ? 1 : -1;
    if (view->GetFlip() != flip) view->SetFlip(flip);
}

void LinearMovement::Init(const TilesAround& tiles, const Ref<IPlayerView>& userView) {
    _tiles = tiles;
    _userView = userView;
    _camera = {_scrollRect, _scrollContent, _cameraPlayableArea, _cameraCenterArea};
}

Observable<Ref<ITile>> LinearMovement::Execute(int currentPosition, int targetPosition) {
    return Observable<Ref<ITile>>::Create([self = Ref<LinearMovement>(this), currentPosition, targetPosition](Emitter<Ref<ITile>> out) {
        const int way = targetPosition < currentPosition ? -1 : 1;
        std::vector<Ref<ITile>> tiles;
        std::vector<Vec2> places;
        // From 5 to 3 this collects tiles 5, 4 and 3, with way -1. Equal positions give one tile,
        // so the walk completes without emitting any.
        for (int at = currentPosition;; at += way) {
            tiles.push_back(self->_tiles.Tiles->GetTile(at));
            places.push_back(tiles.back()->GetPivotPosition());
            if (at == targetPosition) break;
        }
        self->Watch();
        self->GoAlong(tiles.back()->GetPivotTransform(), places.back() - places.front(), std::abs(targetPosition - currentPosition));
        self->_userView->MoveTo(
            places,
            [self, out] {
                // All of this ends before OnCompleted, because a subscriber may start the next
                // walk right there, and a later Clear would end that walk's watch.
                self->StopCameraFollow();
                self->_watch.Clear();
                out.OnCompleted();
            },
            [self, out, tiles, currentPosition, way](int index) {
                // The index counts from 1, since place 0 is where the pawn stands: from 5 with way
                // -1, index 2 means tile 3. Tiles are updated before the item goes out, so
                // listeners find them in their new state.
                self->UpdateTilesAlpha(currentPosition + way * index);
                self->UpdateTileColor(currentPosition + way * index);
                out.OnNext(tiles[index]);
            });
    });
}

// Where the whole way is in view, the board moves with the pawn and not after it.
void LinearMovement::GoAlong(const Ref<SceneObject>& target, Vec2 way, int steps) {
    // Judged by the target tile before the walk begins; if it isn't well in view, the follower
    // from Watch takes over when needed.
    if (!target || !IsFullyVisibleFrom(target, _camera.PlayableArea)) return;
    _goingAlong =
        RxTween::Make(_camera.Position(), _camera.PositionFor(_userView->RectTransform(), way), SecondsPerStep * float(steps), Easings::CubicInOut)
            .Subscribe(this, [camera = _camera](float at) { camera.SetPosition(at); });
}

// Once the pawn leaves the part of the board that is well in view, the camera follows it to the end of the walk.
void LinearMovement::Watch() {
    OnUserViewPositionChange(_userView).Subscribe(_watch, [this](Vec2 position) {
        // A running follower isn't started twice, and it doesn't compete with the planned tween
        // over the scroll position.
        if (!_cameraFollow.Active() && !_goingAlong.Active() && !IsFullyVisibleFrom(_userView->RectTransform(), _camera.PlayableArea)) {
            _cameraFollow = EveryUpdate().Subscribe(this, [this](TimeSpan frame) {
                const float now = _camera.Position();
                // Each frame covers a share of what is left, about 1/30 at 60 frames a second. The
                // clamp keeps a frame longer than half a second from overshooting.
                const float part = std::clamp(2 * float(frame.TotalSeconds()), 0.0f, 1.0f);
                _camera.SetPosition(now + (_camera.PositionFor(_userView->RectTransform()) - now) * part);
            });
        }
        UpdateUserViewFlip(_userView, position);
    });
}

void LinearMovement::StopCameraFollow() {
    _cameraFollow.Dispose();
    _goingAlong.Dispose();
    const Ref<SceneObject> pawn = _userView->RectTransform();
    // The follower only approaches its goal, so a pawn still out of view at the end is brought in
    // by a jump.
    if (!IsFullyVisibleFrom(pawn, _camera.PlayableArea)) _camera.SetPosition(_camera.PositionFor(pawn));
}

Observable<Ref<ITile>> JumpMovement::Execute(int currentPosition, int targetPosition) {
    // Captures copies instead of this, so the jump doesn't depend on the JumpMovement staying
    // alive.
    return Observable<Ref<ITile>>::Create([view = _userView, tiles = _tiles, currentPosition, targetPosition](Emitter<Ref<ITile>> out) {
        const Ref<ITile> target = tiles.Tiles->GetTile(targetPosition);
        view->MoveTo({tiles.Tiles->GetTile(currentPosition)->GetPivotPosition(), target->GetPivotPosition()}, [tiles, target, targetPosition, out] {
            // The tile goes out before the looks are updated here, the reverse of the walk's
            // order.
            out.OnNext(target);
            tiles.UpdateTilesAlpha(targetPosition);
            tiles.UpdateTilesColor(targetPosition);
            out.OnCompleted();
        });
    });
}

std::shared_ptr<ITileMovementBehaviour> JumpPlayerMovementFactory::Fabricate() {
    // Asked for at each call, so a jump uses the pawn that is published at that time.
    const Ref<IPlayerView> view = _playerViews->Get();
    if (!view) throw std::logic_error("there is no pawn that could jump");
    return std::make_shared<JumpMovement>(view, _tiles);
}

}  // namespace Vandrel::Board
