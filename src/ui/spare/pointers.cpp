/*
 * Small helpers that change scene objects on named operations, animator values or a toggle.
 */
#include "spare/pointers.h"

#include "engine/object.h"
#include "engine/toggle.h"

namespace Vandrel::Ui {

HightlightParenter::HightlightParenter() {
    Operation("Highlight", [this](const std::string&) { Highlight(); });
    Operation("Unhighlight", [this](const std::string&) { Unhighlight(); });
}

void HightlightParenter::Highlight() {
    // A filled _originalParent means "highlighted"; a second call would otherwise store the
    // highlight parent as the original.
    if (_originalParent) return;  // it is up already
    _originalParent = _objectToHighlight->Parent();
    _originalChildIndex = _objectToHighlight->SiblingIndex();
    _objectToHighlight->SetParent(_highlightParent);
}

void HightlightParenter::Unhighlight() {
    if (!_originalParent) return;
    _objectToHighlight->SetParent(std::exchange(_originalParent, {}));
    // Set after the parent, because the index counts among that parent's children.
    _objectToHighlight->SetSiblingIndex(_originalChildIndex);
}

ToggleObjectActiveState::ToggleObjectActiveState() {
    Operation("Activate", [this](const std::string&) { _object->SetActive(true); });
    Operation("Deactivate", [this](const std::string&) { _object->SetActive(false); });
}

void BlendRotationByAnimatorParameter::OnLateUpdate() {
    const float range = std::abs(_maxParamValue - _minParamValue);
    const float part = range > 0 ? std::min(1.0f, std::abs(_animator->GetFloat(_paramName) - _minParamValue) / range) : 0;
    const float others = Object()->WorldRotation() - Object()->Rotation();  // its parents'
    // Subtracting the parents' rotation makes the blend hold in the world. Half way from 0 to 90
    // under parents turned by 30, the object itself gets 15.
    Object()->SetRotation(_minRotation + (_maxRotation - _minRotation) * part - others);
}

void ToggleWithStates::OnStarted() {
    Object()->Get<Toggle>()->Value().Subscribe(*this, [this](bool on) {
        stateOn->SetActive(on);
        stateOff->SetActive(!on);
    });
}

}  // namespace Vandrel::Ui
