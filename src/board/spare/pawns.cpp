#include "spare/pawns.h"

#include "board/config.h"
#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Board {

void TeleportMovement::Init(const Ref<IPlayerView>& userView, const BoardScroll& camera, const TilesAround& tiles,
                            std::shared_ptr<IGameConfig> gameConfig) {
    _userView = userView;
    _camera = camera;
    _tiles = tiles;
    _gameConfig = std::move(gameConfig);
}

Observable<Ref<ITile>> TeleportMovement::Execute(int, int targetPosition) {
    const Ref<SceneObject> pawn = _userView->RectTransform();
    const float from = _camera.Position(), to = _camera.PositionFor(pawn);
    auto glide = [camera = _camera, from, to](float seconds) {
        return RxTween::Make(from, to, seconds, Easings::CubicIn).Do([camera](float at) { camera.SetPosition(at); }).AsUnit();
    };
    const Observable<Unit> toPlayer = IsFullyVisibleFrom(pawn, _camera.PlayableArea) ? Observable<Unit>::Return({})
                                                                                     : glide(_gameConfig->GetCenterCameraToPlayerDurationInSeconds());
    const Observable<Unit> toExit = glide(_gameConfig->GetCenterCameraToExitDurationInSeconds());
    const Observable<Ref<ITile>> move = Observable<Ref<ITile>>::Create([view = _userView, tiles = _tiles, targetPosition](Emitter<Ref<ITile>> out) {
        const Ref<ITile> target = tiles.Tiles->GetTile(targetPosition);
        const Vec2 before = view->RectTransform()->LocalPosition();
        view->TeleportTo(target->GetPivotPosition(), [&] {
            const float way = view->RectTransform()->LocalPosition().x - before.x;
            if (std::abs(way) >= 0.001f) view->SetFlip(way > 0 ? 1 : -1);
            out.OnNext(target);
            tiles.UpdateTilesAlpha(targetPosition);
            tiles.UpdateTilesColor(targetPosition);
            out.OnCompleted();
        });
    });
    return toPlayer.ContinueWith(toExit).ContinueWith(move);
}

Observable<Vec2> OnViewPositionChange::Execute() {
    return OnUserViewPositionChange(_userView).Do([user = _userView, opponent = _opponentView](Vec2 position) {
        UpdateUserViewFlip(user, position);
        const Ref<SceneObject> own = user->RectTransform(), other = opponent->RectTransform();
        const int front = own->SiblingIndex(), back = other->SiblingIndex();
        const float otherHeight = other->LocalPosition().y;
        if ((position.y > otherHeight && front > back) || (position.y <= otherHeight && front < back)) {
            own->SetSiblingIndex(back);
            other->SetSiblingIndex(front);
        }
    });
}

}  // namespace Vandrel::Board
