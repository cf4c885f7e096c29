#include "start/splash.h"

#include "engine/input.h"
#include "engine/object.h"

namespace Vandrel::Splash {

void VandrelSplashComponent::Load() {
    if (_initialFrame) _initialFrame->SetActive(false);
    _video->SetActive(true);
    Merge(Timer(TimeSpan::FromSeconds(WaitTime)), Input::Presses().AsUnit()).Take(1).Subscribe(*this, [this] { Skip(); });
}

void VandrelSplashComponent::Skip() {
    const Subject<Unit> ends = _onSplashEnds;  // who hears it may destroy this object
    ends.OnNext({});
    ends.OnCompleted();
}

}  // namespace Vandrel::Splash
