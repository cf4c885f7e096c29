#pragma once

#include "engine/component.h"
#include "shell/transition.h"

namespace Vandrel::Shell {

// Everything at once.
class EmptyTransition final : public ITransition {
public:
    void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) override;
    void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) override;
};

class EmptyOverlayTransition final : public IOverlayTransition {
public:
    void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) override;
    void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) override;
    Observable<Unit> FadeInBackground(Ref<SceneObject> popup) override;
    Observable<Unit> FadeOutBackground(Ref<SceneObject> popup) override;
};

// Any transition as a popup's, with the dimmed background behind it.
class OverlayTransitionAdapter final : public IOverlayTransition {
public:
    explicit OverlayTransitionAdapter(std::shared_ptr<ITransition> transition) : _transition(std::move(transition)) {}
    void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) override;
    void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) override;
    Observable<Unit> FadeInBackground(Ref<SceneObject> popup) override;
    Observable<Unit> FadeOutBackground(Ref<SceneObject> popup) override;

private:
    std::shared_ptr<ITransition> _transition;
};

// The view comes in over the other one from outside the canvas, and leaves to the same side.
class SlideTransition : public ITransition {
public:
    void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) override;
    void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) override;

protected:
    SlideTransition(Vec2 outside, float animationDuration) : _outside(outside), _animationDuration(animationDuration) {}

private:
    Vec2 _outside;  // in widths and heights of the parent
    float _animationDuration;
};
class TransitionFromLeft final : public SlideTransition {
public:
    explicit TransitionFromLeft(float animationDuration) : SlideTransition({-1, 0}, animationDuration) {}
};
class TransitionFromRight final : public SlideTransition {
public:
    explicit TransitionFromRight(float animationDuration) : SlideTransition({1, 0}, animationDuration) {}
};
class TransitionFromTop final : public SlideTransition {
public:
    explicit TransitionFromTop(float animationDuration) : SlideTransition({0, 1}, animationDuration) {}
};
class TransitionFromBottom final : public SlideTransition {
public:
    explicit TransitionFromBottom(float animationDuration) : SlideTransition({0, -1}, animationDuration) {}
};

// Both views move: the next comes from the right, the one before from the left.
class DefaultNavigationTransition final : public ITransition {
public:
    explicit DefaultNavigationTransition(float animationDuration) : _animationDuration(animationDuration) {}
    void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) override;
    void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) override;

private:
    float _animationDuration;
};

class TransitionFromCenter final : public ITransition {
public:
    explicit TransitionFromCenter(float animationDuration) : _animationDuration(animationDuration) {}
    void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) override;
    void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) override;

private:
    float _animationDuration;
};

class TransitionAppear final : public ITransition {
public:
    void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) override;
    void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) override;
};

class TransitionAlpha : public ITransition {
public:
    explicit TransitionAlpha(float animationDuration) : _animationDuration(animationDuration) {}
    void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) override;
    void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) override;

protected:
    float _animationDuration;
};

// For a screen that a popup leads to: it is there at once, and the popup fades away in front of it.
class TransitionReveal final : public TransitionAlpha {
public:
    using TransitionAlpha::TransitionAlpha;
    void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) override;
};

// Both at once; for tabs.
class FadeTransition final : public ITransition {
public:
    explicit FadeTransition(float animationDuration) : _animationDuration(animationDuration) {}
    void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) override;
    void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) override;

private:
    float _animationDuration;
};

// For views whose own animator plays their exit.
class TransitionWaitForAnimationToPlay final : public ITransition {
public:
    explicit TransitionWaitForAnimationToPlay(std::string outState) : _outState(std::move(outState)) {}
    void In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) override;
    void Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) override;

private:
    std::string _outState;
};

enum class TransitionType { None = 0, CenteredScale = 1, LeftSlide = 2, RightSlide = 3, TopSlide = 4, BottomSlide = 5, Appear = 6, Apha = 7 };
void ReadField(TransitionType& to, const std::string& word, const FieldSource&);

// On a view's object: how it comes and goes. Without it the application's own choice holds.
class ViewTransitionConfig : public Component {
public:
    std::shared_ptr<ITransition> GetTransition() const { return CreateTransition(_transitionType); }
    std::shared_ptr<ITransition> CreateTransition(TransitionType type) const;

private:
    TransitionType _transitionType = Field("transition", &_transitionType, TransitionType::CenteredScale);
    float _duration = Field("duration", &_duration, 0.3f);
};

}  // namespace Vandrel::Shell
