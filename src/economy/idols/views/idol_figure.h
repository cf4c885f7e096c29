#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "idols/idol.h"

namespace Vandrel::Idols {

// An idol, awake or asleep, with its energy, which runs down, or up, from what was shown before.
class IdolFigure final : public Component {
public:
    void Show(const Idol& idol);

private:
    void Draw(float energy, int maximum);

    std::vector<Ref<Animator>> _animators = Field("animators", &_animators);  // their bool HasUses: awake
    Ref<Text> _energyAmountText = Field("energyAmountText", &_energyAmountText);
    Ref<Image> _energySlider = Field("energySlider", &_energySlider);
    std::string _between = Field("between", &_between, "/");  // the energy and its maximum
    float _updateTime = Field("updateTime", &_updateTime, 1.0f);
    Maybe<float> _lastShownValue;
    Disposer _running;
};

}  // namespace Vandrel::Idols
