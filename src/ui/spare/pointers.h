#pragma once

#include "engine/animator.h"
#include "engine/button.h"

// What templates give to objects that show something, or are shown. Operations are for animation events.
namespace Vandrel::Ui {

// Lifts an object above others ("Highlight") and puts it back where it was ("Unhighlight").
class HightlightParenter final : public Component {
public:
    HightlightParenter();
    void Highlight();
    void Unhighlight();

private:
    Ref<SceneObject> _objectToHighlight = Field("object", &_objectToHighlight);
    Ref<SceneObject> _highlightParent = Field("parent", &_highlightParent);
    Ref<SceneObject> _originalParent;
    int _originalChildIndex = 0;
};

// "Activate" and "Deactivate" an object.
class ToggleObjectActiveState final : public Component {
public:
    ToggleObjectActiveState();

private:
    Ref<SceneObject> _object = Field("object", &_object);
};

// Turns with a number of an animator: at min to one angle, further away towards the other.
class BlendRotationByAnimatorParameter final : public Component {
public:
    void OnLateUpdate() override;

private:
    std::string _paramName = Field("parameter", &_paramName);
    Ref<Animator> _animator = Field("animator", &_animator);
    float _minParamValue = Field("min", &_minParamValue, 0), _maxParamValue = Field("max", &_maxParamValue, 1);
    float _minRotation = Field("from", &_minRotation), _maxRotation = Field("to", &_maxRotation);  // degrees
};

// Shows one object or the other, as the toggle beside it stands.
class ToggleWithStates final : public Component {
public:
    void OnStarted() override;

private:
    Ref<SceneObject> stateOn = Field("on", &stateOn), stateOff = Field("off", &stateOff);
};

}  // namespace Vandrel::Ui
