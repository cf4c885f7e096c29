#include "idols/views/idol_figure.h"

#include "engine/object.h"
#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Idols {

void IdolFigure::Show(const Idol& idol) {
    for (const Ref<Animator>& animator : _animators) animator->SetBool("HasUses", idol.HasUses());
    _running.Dispose();
    const float energy = float(idol.CurrentEnergy);
    if (!_lastShownValue || *_lastShownValue == energy || !Object()->ActiveInScene()) return Draw(energy, idol.MaxEnergy);
    RxTween::Make(*_lastShownValue, energy, _updateTime, &Easings::Linear)
        .BoundTo(*this)
        .Subscribe(_running, [this, maximum = idol.MaxEnergy](float now) { Draw(now, maximum); });
}

void IdolFigure::Draw(float energy, int maximum) {
    _lastShownValue = energy;
    _energyAmountText->SetValue(std::to_string(int(energy)) + _between + std::to_string(maximum));
    _energySlider->SetFill(maximum > 0 ? std::clamp(energy / float(maximum), 0.0f, 1.0f) : 0);
}

}  // namespace Vandrel::Idols
