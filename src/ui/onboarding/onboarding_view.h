#pragma once

#include "engine/component.h"
#include "streams/subject.h"

namespace Vandrel::Ui {

// All lines of the first steps, each an object of its name below that of its onboarding. They lie over all screens and take no
// touches but those on their buttons.
class UnityOnboardingView final : public Component {
public:
    void ShowOnboardingStepWith(const std::string& configName, const std::string& stepName);
    void HideCurrentStep();

private:
    Ref<SceneObject> _shown;
};

// On a line that the player has to read: any touch, wherever it lands, takes it away, and does what it would have done.
class OnboardingRaycastDetectorView final : public Component {
public:
    Observable<Unit> OnPress() const { return _pressed.AsObservable(); }
    Observable<Unit> OnClosed() const { return _closed.AsObservable(); }  // after a press
    void OnEnabled() override;
    void OnDisabled() override;

private:
    float _timeToRead = Field("timeToRead", &_timeToRead, 0.6f);  // seconds: who taps on quickly sees it all the same
    bool _isRead = false;
    Disposer _touches;
    Subject<Unit> _pressed, _closed;
};

// On a button: the player wants no more of these lines.
class SkipOnboardingButton final : public Component {};

}  // namespace Vandrel::Ui
