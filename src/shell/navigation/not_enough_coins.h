/*
 * Declares a text view that floats for the length of one animation, and the navigator that fetches
 * or creates this view to show it.
 */
#pragma once

#include "engine/animator.h"
#include "shell/floating_feedback.h"
#include "shell/view.h"

namespace Vandrel::Shell {

class NotEnoughCoinsFloatingTextView final : public UnityView {
public:
    void Show();  // anew, if it is still floating

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"ShowNotEnoughCoinsForPowerUp"}};
    // Waits for the current run only; Show replaces it.
    Subscription _wait;
};

class FloatingFeedbackNavigator final : public IFloatingFeedbackNavigator {
public:
    void Show() override;
};

}  // namespace Vandrel::Shell
