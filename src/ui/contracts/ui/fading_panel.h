#pragma once

#include "engine/animator.h"

namespace Vandrel::Ui {

// A screen or panel with Animators/Screen. While it fades away it is gone for the player: what he does goes to what lies
// beneath.
class FadingPanel : public Component {
public:
    void FadeAway();
    void Hide();  // at once
    bool IsFading() const { return _fading.Active(); }

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"Out"}};
    Subscription _fading;
};

}  // namespace Vandrel::Ui
