#pragma once

#include "engine/animator.h"
#include "engine/object.h"
#include "shell/transitions.h"
#include "streams/lifetime.h"

namespace Vandrel::Board {

// A curtain over everything. Its object is active while it can be seen.
class LoaderView : public Component {
public:
    // A new one takes the place of one that is under way; only the last callbacks count.
    void Begin(std::function<void()> onCovered);
    void End(std::function<void()> onUncovered);

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"LevelTransitionIn", "LevelTransitionOut"}};
    Disposer _waiting;
};

class QlvLoadingView final : public Shell::IOverlayTransition {
public:
    void In(Ref<SceneObject> from, Ref<SceneObject> to, Shell::TransitionStep onStart, Shell::TransitionStep onComplete) override;
    void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, Shell::TransitionStep onStart, Shell::TransitionStep onComplete) override;
    Observable<Unit> FadeInBackground(Ref<SceneObject> popup) override { return _default.FadeInBackground(popup); }
    Observable<Unit> FadeOutBackground(Ref<SceneObject> popup) override { return _default.FadeOutBackground(popup); }

private:
    Ref<LoaderView> _curtain;  // made when it is first needed
    Shell::EmptyOverlayTransition _default;
};

}  // namespace Vandrel::Board
