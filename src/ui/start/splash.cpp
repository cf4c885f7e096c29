#include "start/splash.h"

#include "engine/graphics.h"
#include "engine/input.h"
#include "engine/object.h"
#include "shell/canvases.h"

namespace Vandrel::Splash {

void VandrelSplashComponent::PlaySplashAfterAWhile() {
    HideInitialFrame();
    PlaySplash();
    Merge(Timer(TimeSpan::FromSeconds(WaitTime)), Input::Presses().AsUnit()).Take(1).Subscribe(*this, [this] { Skip(); });
}

void VandrelSplashComponent::PlaySplash() { _video->SetActive(true); }

void VandrelSplashComponent::HideInitialFrame() {
    if (_initialFrame) _initialFrame->SetActive(false);
}

Observable<Unit> VandrelSplashComponent::WaitForVideo() const {
    return EveryUpdate().Where([video = _video](TimeSpan) { return !video || video->ActiveInScene(); }).Take(1).AsUnit();
}

Ref<SceneObject> VandrelSplashComponent::CreateSplashCamera() {
    const Ref<SceneObject> behind = Shell::CanvasProvider::CreateCanvasSystem("splash", "Splash Camera", -1000);
    if (behind->AllInChildren<Image>().empty()) {
        const Ref<SceneObject> white = SceneObject::Create("White", behind);
        white->StretchOverParent();
        white->Add<Image>()->SetCatchesInput(false);
    }
    return behind;
}

void VandrelSplashComponent::Skip() {
    const Subject<Unit> ends = _onSplashEnds;  // who hears it may destroy this object
    ends.OnNext({});
    ends.OnCompleted();
}

}  // namespace Vandrel::Splash
