#pragma once

#include "engine/animator.h"

namespace Vandrel::Ui {

// Switches a bool of an animator on and off after waits of any length within bounds: birds that look up now and then.
class RandomAnimationLoopPlayer final : public Component {
public:
    void OnEnabled() override { StartLoop(); }
    void OnDisabled() override { _waiting.Clear(); }

private:
    void StartLoop() { SetTriggerStateAfterRandomTime(true); }
    void SetTriggerStateAfterRandomTime(bool state);
    Ref<Animator> animator = Field("animator", &animator);
    std::string triggerName = Field("parameter", &triggerName);
    std::vector<int> _secondsToPlay = Field("off", &_secondsToPlay);  // shortest and longest, in seconds
    std::vector<int> _secondsToPlayReturn = Field("on", &_secondsToPlayReturn);
    Disposer _waiting;
};

// Spares what is costly while none of a rectangle is on the screen.
class DisableGameObjectOnHidden final : public Component {
public:
    void OnUpdate() override;

private:
    std::vector<Ref<SceneObject>> _targets = Field("targets", &_targets);
    Ref<SceneObject> _transform = Field("area", &_transform);  // not one of the targets
};

}  // namespace Vandrel::Ui
