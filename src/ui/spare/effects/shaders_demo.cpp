#include "spare/effects/shaders_demo.h"

#include "engine/application.h"

namespace Vandrel::UiEffects {

void ReadField(AnimType& to, const std::string& word, const FieldSource&) {
    constexpr std::array names{"HUE", "CONTRAST", "BRIGHTNESS", "SATURATION"};
    const auto found = std::find(names.begin(), names.end(), word);
    if (found == names.end()) throw std::runtime_error("HUE, CONTRAST, BRIGHTNESS or SATURATION expected");
    to = AnimType(found - names.begin());
}

void HsvlExposer::OnUpdate() {
    _shift->Hue = Hue;
    _shift->Brightness = Brightness;
    _shift->Contrast = Contrast;
    _shift->Saturation = Saturation;
    if (_animator) _animator->SetInteger("AnimType", int(_animType));
}

void PositionLerper::OnUpdate() {
    const float passed = Application::DeltaTime();
    _seconds += passed;
    const Vec2 goal = _initialPosition + _additivePosition * std::abs(std::sin(_seconds));
    const Vec2 at = Object()->LocalPosition(), way = goal - at;
    const float step = _speed * passed;
    Object()->SetLocalPosition(way.Length() <= step ? goal : at + way * (step / way.Length()));
}

void ShadersUIDemo::OnStarted() {
    _exampleList = Object()->Children();
    for (const Ref<SceneObject>& example : _exampleList) example->SetActive(false);
    _next->Clicked().Subscribe(*this, [this] { Show(_exampleIndex + 1); });
    _previous->Clicked().Subscribe(*this, [this] { Show(_exampleIndex - 1); });
    Show(0);
}

// A step back from the first shows the second.
Ref<SceneObject> ShadersUIDemo::Example() const {
    return _exampleList.empty() ? Ref<SceneObject>() : _exampleList[std::size_t(std::abs(_exampleIndex % int(_exampleList.size())))];
}

void ShadersUIDemo::Show(int index) {
    if (const Ref<SceneObject> shown = Example()) shown->SetActive(false);
    _exampleIndex = index;
    if (const Ref<SceneObject> shown = Example()) shown->SetActive(true);
}

}  // namespace Vandrel::UiEffects
