/*
 * Declares the camera that other parts of the board steer through ICameraView or the published
 * slot. The scroll view and its areas come from fields, while the pawn and the config arrive with
 * Initialize, which has to run before FollowPlayer, the glides or InitializeCamera.
 */
#pragma once

#include "board/camera.h"
#include "board/tile.h"
#include "foundation/easings.h"
#include "views/movement/board_scroll.h"

namespace Vandrel::Board {

class IGameConfig;
class IPlayerView;

// The camera over the board.
class CameraView final : public Component, public ICameraView {
public:
    void Initialize(const Ref<IPlayerView>& userView, std::shared_ptr<IGameConfig> gameConfig, CameraViewSlot& published);

    Observable<Unit> CenterCamera() override;
    // Concerns dragging by hand; PlayCameraIntro turns it off and leaves turning it on again to
    // the caller.
    void EnableCameraScroll(bool enable) override { _scrollRect->SetDraggable(enable); }
    Observable<Unit> FollowPlayer();                              // glides to the pawn; from afar it jumps
    Observable<Unit> CenterCameraOnTile(const Ref<ITile>& tile);  // glides there; its last item comes at the end
    Observable<Unit> PlayCameraIntro();                           // from the board's top down to its start
    void InitializeCamera(bool isPlayerAtStartingTile);
    float GetCameraPositionFor(const Ref<SceneObject>& target) const { return Camera().PositionFor(target); }

private:
    // Gives an item for each step of the tween, so wait for completion and not for the first item.
    Observable<Unit> GlideTo(const Ref<SceneObject>& target, const Easings::Curve& easing);
    // Put together anew at each call from the fields; it holds no state of its own, so copies can
    // be captured freely.
    BoardScroll Camera() const { return {_scrollRect, _scrollContent, _cameraPlayableArea, _cameraCenterArea}; }

    Ref<ScrollView> _scrollRect = Field("scrollRect", &_scrollRect);
    Ref<SceneObject> _scrollContent = Field("scrollContent", &_scrollContent);
    Ref<SceneObject> _cameraPlayableArea = Field("cameraPlayableArea", &_cameraPlayableArea);
    Ref<SceneObject> _cameraCenterArea = Field("cameraCenterArea", &_cameraCenterArea);
    std::vector<float> _cameraIntroCurve = Field("cameraIntroCurve", &_cameraIntroCurve, std::vector<float>{0, 0, 0, 0, 1, 1, 0, 0});
    Ref<IPlayerView> _userView;
    std::shared_ptr<IGameConfig> _gameConfig;
};

}  // namespace Vandrel::Board
