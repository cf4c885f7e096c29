#include "spare/idle_shake.h"

#include "engine/application.h"

namespace Vandrel::Ui {

void IdleShakeAnimation::OnEnabled() {
    if (_playOnEnable) Play();
}

void IdleShakeAnimation::Play() {
    Stop();
    _playing = true;
}

void IdleShakeAnimation::Stop() {
    _playing = false;
    _time = 0;
    if (_target) _target->SetRotation(_initialRotation);
}

void IdleShakeAnimation::OnUpdate() {
    if (!_playing) return;
    _time += Application::DeltaTime();
    const float period = _cooldown + _shakeDuration, swinging = _time - period;
    if (swinging < 0) return;
    if (swinging >= period) _time -= period;
    const bool swings = _shakeDuration > 0 && swinging <= _shakeDuration;
    _target->SetRotation(swings ? CalculateRotation(swinging / _shakeDuration) : _initialRotation);
}

float IdleShakeAnimation::CalculateRotation(float progress) const {
    return _amplitudeInDegrees * std::sin(Easings::Interpolate(progress, Easings::Functions(_easing)) * 2 * float(_swings) * 3.14159265f);
}

}  // namespace Vandrel::Ui
