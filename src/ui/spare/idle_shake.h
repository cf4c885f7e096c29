#pragma once

#include "engine/object.h"
#include "spare/easings.h"

namespace Vandrel::Ui {

// Swings something now and then, so that the player's eye falls on it. The first time after one whole pause.
class IdleShakeAnimation final : public Component {
public:
    void Play();
    void Stop();
    void OnCreated() override { _initialRotation = _target->Rotation(); }
    void OnEnabled() override;
    void OnDisabled() override { Stop(); }
    void OnUpdate() override;

private:
    float CalculateRotation(float progress) const;

    float _cooldown = Field("cooldown", &_cooldown, 3);  // seconds
    float _shakeDuration = Field("duration", &_shakeDuration, 1);
    float _amplitudeInDegrees = Field("amplitude", &_amplitudeInDegrees, 15);
    int _swings = Field("swings", &_swings, 3);
    int _easing = Field("easing", &_easing, int(Easings::Functions::CubicEaseInOut));
    Ref<SceneObject> _target = Field("target", &_target);
    bool _playOnEnable = Field("playing", &_playOnEnable, true);
    bool _playing = false;
    float _time = 0, _initialRotation = 0;
};

}  // namespace Vandrel::Ui
