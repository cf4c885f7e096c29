/*
 * Moves the board's scroll position so that the pawn or a tile comes to the centre area, either at
 * once or as a tween. The public methods choose between jump and glide, and GlideTo does the
 * gliding for both pawn and tile. Targets already inside the centre area leave the board where it
 * is, which avoids small corrections.
 */
#include "views/movement/camera_view.h"

#include "board/config.h"
#include "board/pawn.h"
#include "foundation/easings.h"
#include "foundation/impatience.h"
#include "foundation/tween.h"
#include "foundation/tweeners.h"

namespace Vandrel::Board {

constexpr float IntroSeconds = 3.5f;

void CameraView::Initialize(const Ref<IPlayerView>& userView, std::shared_ptr<IGameConfig> gameConfig, CameraViewSlot& published) {
    _userView = userView;
    _gameConfig = std::move(gameConfig);
    // Published last, so whoever takes the camera from the slot finds the pawn and the config
    // already set.
    published.Set(Ref<CameraView>(this));
}

Observable<Unit> CameraView::CenterCamera() {
    return Observable<Unit>::Start([self = Ref<CameraView>(this)] {
        if (!self || !self->_userView) return;
        const Ref<SceneObject> pawn = self->_userView->RectTransform();
        if (!IsFullyVisibleFrom(pawn, self->_cameraCenterArea)) self->Camera().SetPosition(self->GetCameraPositionFor(pawn));
    });
}

Observable<Unit> CameraView::FollowPlayer() {
    const Ref<SceneObject> pawn = _userView->RectTransform();
    return IsPartiallyInsideFrom(pawn, _scrollRect->Object()) ? GlideTo(pawn, Easings::CubicInOut) : CenterCamera();
}

Observable<Unit> CameraView::CenterCameraOnTile(const Ref<ITile>& tile) { return GlideTo(tile->GetPivotTransform(), Easings::CubicIn); }

Observable<Unit> CameraView::GlideTo(const Ref<SceneObject>& target, const Easings::Curve& easing) {
    // Still gives one item, so a caller waiting for the glide goes on at once.
    if (!target || IsFullyVisibleFrom(target, _cameraCenterArea)) return Observable<Unit>::Return({});
    // Both ends are read now, at the call; a target that moves during the glide isn't tracked.
    return RxTween::Make(Camera().Position(), GetCameraPositionFor(target), _gameConfig->GetCenterCameraToPlayerDurationInSeconds(), easing)
        .Do([camera = Camera()](float at) { camera.SetPosition(at); })
        .AsUnit();
}

Observable<Unit> CameraView::PlayCameraIntro() {
    return Observable<Unit>::Defer([self = Ref<CameraView>(this)] {
        self->EnableCameraScroll(false);
        return EndedByPress(RxTween::Make(1.0f, 0.0f, IntroSeconds, AnimationCurve(self->_cameraIntroCurve).AsEasing()), 0)
            .Do([camera = self->Camera()](float at) { camera.SetPosition(at); })
            .TakeLast()
            .AsUnit();
    });
}

void CameraView::InitializeCamera(bool isPlayerAtStartingTile) {
    // The position depends on the sizes of content and viewport, so the layout must be up to date
    // first.
    _scrollRect->Object()->RebuildLayout();
    Camera().SetPosition(isPlayerAtStartingTile ? 1 : GetCameraPositionFor(_userView->RectTransform()));
}

}  // namespace Vandrel::Board
