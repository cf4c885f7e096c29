#include "onboarding/onboarding_view.h"

#include "engine/input.h"
#include "engine/log.h"
#include "engine/scene.h"

namespace Vandrel::Ui {

void UnityOnboardingView::ShowOnboardingStepWith(const std::string& configName, const std::string& stepName) {
    HideCurrentStep();
    const std::string path = configName + "/" + stepName;
    const Ref<SceneObject> line = Object()->Find(path);
    if (!line) return Log(Severity::Error, "the first steps have nothing to show for " + path);
    Object()->SetAsLastSibling();  // over what is open, and below what opens later
    _shown = Instantiate(line, Object());
    _shown->SetActive(true);
}

void UnityOnboardingView::HideCurrentStep() {
    if (const Ref<SceneObject> shown = std::exchange(_shown, {})) shown->Destroy();
}

void OnboardingRaycastDetectorView::OnEnabled() {
    _isRead = false;
    Timer(TimeSpan::FromSeconds(_timeToRead)).SelectMany([] { return Input::Presses(); }).Take(1).BoundTo(*this).Subscribe(_touches, [this] {
        _isRead = true;
        _pressed.OnNext();
    });
}

void OnboardingRaycastDetectorView::OnDisabled() {
    _touches.Dispose();
    if (_isRead) _closed.OnNext();
}

}  // namespace Vandrel::Ui
