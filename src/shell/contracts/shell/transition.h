#pragma once

#include "engine/object.h"
#include "streams/observable.h"

namespace Vandrel::Shell {

using TransitionStep = std::function<void()>;

// Moves or fades two views while a navigator changes screens. onStart: activate what arrives; onComplete: it is over.
class ITransition {
public:
    virtual ~ITransition() = default;
    virtual void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) = 0;
    virtual void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) = 0;
};

// The same for popups, which share one dimmed background.
class IOverlayTransition {
public:
    virtual ~IOverlayTransition() = default;
    virtual void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) = 0;
    virtual void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) = 0;
    // Put the dimmed background right behind the popup, and take it away once no popup asks for it.
    virtual Observable<Unit> FadeInBackground(Ref<SceneObject> popup) = 0;
    virtual Observable<Unit> FadeOutBackground(Ref<SceneObject> popup) = 0;
};

}  // namespace Vandrel::Shell
