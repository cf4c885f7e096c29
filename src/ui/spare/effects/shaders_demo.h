#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/colour_shift.h"
#include "engine/graphics.h"
#include "engine/object.h"

// For a screen that shows what can be done with the colours of pictures.
namespace Vandrel::UiEffects {

enum class AnimType { HUE, CONTRAST, BRIGHTNESS, SATURATION };
void ReadField(AnimType& to, const std::string& word, const FieldSource&);

// Gives the picture beside it these colours, and tells an animator which of them it is about.
class HsvlExposer final : public Component {
public:
    float Hue = Field("Hue", &Hue, 0.0f);
    float Brightness = Field("Brightness", &Brightness, 0.0f);
    float Contrast = Field("Contrast", &Contrast, 1.0f);
    float Saturation = Field("Saturation", &Saturation, 1.0f);

private:
    void OnStarted() override { _shift = Object()->GetOrAdd<ColourShift>(); }
    void OnUpdate() override;
    AnimType _animType = Field("animType", &_animType, AnimType::HUE);
    Ref<Animator> _animator = Field("animator", &_animator, Ref<Animator>());
    Ref<ColourShift> _shift;
};

class MaterialPropertyChanger final : public Component {
private:
    void OnUpdate() override { Object()->Get<Graphic>()->SetGrey(_grayScaleValue); }
    float _grayScaleValue = Field("grayScaleValue", &_grayScaleValue, 0.0f);
};

// Moves away from its place and back, in stage units.
class PositionLerper final : public Component {
private:
    void OnStarted() override { _initialPosition = Object()->LocalPosition(); }
    void OnUpdate() override;
    Vec2 _additivePosition = Field("AdditivePosition", &_additivePosition);
    float _speed = Field("Speed", &_speed, 1.0f);  // a second, at most
    Vec2 _initialPosition;
    float _seconds = 0;
};

// Shows one of its children at a time.
class ShadersUIDemo final : public Component {
public:
    int GetExampleIndex() const { return _exampleIndex; }

private:
    void OnStarted() override;
    Ref<SceneObject> Example() const;
    void Show(int index);
    Ref<Button> _next = Field("next", &_next);
    Ref<Button> _previous = Field("previous", &_previous);
    std::vector<Ref<SceneObject>> _exampleList;
    int _exampleIndex = 0;
};

}  // namespace Vandrel::UiEffects
