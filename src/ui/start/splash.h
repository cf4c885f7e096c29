#pragma once

#include "engine/component.h"
#include "streams/subject.h"

namespace Vandrel::Splash {

// The maker's opening: a short animation, and a sign when it is over. A tap ends it early.
class VandrelSplashComponent final : public Component {
public:
    static constexpr float WaitTime = 4.5f;  // seconds

    void Load() { PlaySplashAfterAWhile(); }
    void PlaySplashAfterAWhile();  // plays it, and ends after WaitTime or a tap
    void PlaySplash();
    void Skip();
    void HideInitialFrame();
    Observable<Unit> WaitForVideo() const;  // its first frame is there
    static Ref<SceneObject> CreateSplashCamera();  // white behind everything
    Observable<Unit> OnEnd() const { return _onSplashEnds.AsObservable(); }  // one item, then its end

private:
    Ref<SceneObject> _initialFrame = Field("initialFrame", &_initialFrame, Ref<SceneObject>());  // shown until it plays
    Ref<SceneObject> _video = Field("video", &_video);                                           // plays when it becomes active
    Subject<Unit> _onSplashEnds;
};

}  // namespace Vandrel::Splash
