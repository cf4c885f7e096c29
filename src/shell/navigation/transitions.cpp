#include "shell/transitions.h"

#include "engine/animator.h"
#include "engine/graphics.h"
#include "foundation/easings.h"
#include "foundation/tween.h"
#include "navigation/dimming.h"

namespace Vandrel::Shell {
namespace {

// A transition's steps run even when a view's object went meanwhile: the navigator must come to its end.
void Move(Ref<SceneObject> object, Vec2 from, Vec2 to, float seconds, TransitionStep onComplete) {
    RxTween::Make(from, to, seconds, Easings::Linear)
        .Subscribe(ForTheProcess, [object](Vec2 at) { if (object) object->SetLocalPosition(at); }, {}, std::move(onComplete));
}

void Scale(Ref<SceneObject> object, float from, float to, float seconds, TransitionStep onComplete) {
    RxTween::Make(from, to, seconds, Easings::Linear)
        .Subscribe(ForTheProcess, [object](float scale) { if (object) object->SetScale({scale, scale}); }, {}, std::move(onComplete));
}

Ref<CanvasGroup> GroupOf(const Ref<SceneObject>& object) { return object ? object->GetOrAdd<CanvasGroup>() : Ref<CanvasGroup>(); }

void Fade(Ref<CanvasGroup> group, float from, float to, float seconds, TransitionStep onComplete) {
    if (group) group->SetAlpha(from);
    RxTween::Make(from, to, seconds, Easings::Linear)
        .Subscribe(ForTheProcess, [group](float alpha) { if (group) group->SetAlpha(alpha); }, {}, std::move(onComplete));
}

Vec2 SizeAround(const Ref<SceneObject>& object) {
    const Ref<SceneObject> parent = object->Parent();
    return parent ? parent->Size() : object->Size();
}

void AtOnce(const Ref<SceneObject>& top, const TransitionStep& onStart, const TransitionStep& onComplete) {
    if (top) top->SetAsLastSibling();
    onStart();
    onComplete();
}

}  // namespace

void EmptyTransition::In(Ref<SceneObject>, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    AtOnce(to, onStart, onComplete);
}
void EmptyTransition::Out(Ref<SceneObject>, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) {
    AtOnce(targetView, onStart, onComplete);
}

void EmptyOverlayTransition::In(Ref<SceneObject>, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    AtOnce(to, onStart, onComplete);
}
void EmptyOverlayTransition::Out(Ref<SceneObject>, Ref<SceneObject>, TransitionStep onStart, TransitionStep onComplete) {
    AtOnce({}, onStart, onComplete);
}
Observable<Unit> EmptyOverlayTransition::FadeInBackground(Ref<SceneObject>) { return Observable<Unit>::Return({}); }
Observable<Unit> EmptyOverlayTransition::FadeOutBackground(Ref<SceneObject>) { return Observable<Unit>::Return({}); }

void OverlayTransitionAdapter::In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    _transition->In(from, to, std::move(onStart), std::move(onComplete));
}
void OverlayTransitionAdapter::Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) {
    _transition->Out(currentView, targetView, std::move(onStart), std::move(onComplete));
}
Observable<Unit> OverlayTransitionAdapter::FadeInBackground(Ref<SceneObject> popup) { return Dimming::Behind(popup); }
Observable<Unit> OverlayTransitionAdapter::FadeOutBackground(Ref<SceneObject> popup) { return Dimming::Release(popup); }

void SlideTransition::In(Ref<SceneObject>, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    const Vec2 outside = _outside * SizeAround(to);
    to->SetLocalPosition(outside);
    to->SetAsLastSibling();
    onStart();
    Move(to, outside, {}, _animationDuration, std::move(onComplete));
}
void SlideTransition::Out(Ref<SceneObject> currentView, Ref<SceneObject>, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    Move(currentView, {}, _outside * SizeAround(currentView), _animationDuration, std::move(onComplete));
}

void DefaultNavigationTransition::In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    const Vec2 right = Vec2{SizeAround(to).x, 0};
    to->SetLocalPosition(right);
    to->SetAsLastSibling();
    onStart();
    if (from) Move(from, {}, -right, _animationDuration, [] {});
    Move(to, right, {}, _animationDuration, std::move(onComplete));
}
void DefaultNavigationTransition::Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) {
    const Vec2 right = Vec2{SizeAround(targetView).x, 0};
    targetView->SetLocalPosition(-right);
    targetView->SetAsLastSibling();
    onStart();
    Move(currentView, {}, right, _animationDuration, [] {});
    Move(targetView, -right, {}, _animationDuration, std::move(onComplete));
}

void TransitionFromCenter::In(Ref<SceneObject>, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    to->SetScale({0, 0});
    to->SetAsLastSibling();
    onStart();
    Scale(to, 0, 1, _animationDuration, std::move(onComplete));
}
void TransitionFromCenter::Out(Ref<SceneObject> currentView, Ref<SceneObject>, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    Scale(currentView, 1, 0, _animationDuration, std::move(onComplete));
}

void TransitionAppear::In(Ref<SceneObject>, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    to->SetLocalPosition({});
    to->SetAsLastSibling();
    onComplete();
}
void TransitionAppear::Out(Ref<SceneObject> currentView, Ref<SceneObject>, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    currentView->SetLocalPosition({0, -SizeAround(currentView).y});
    onComplete();
}

void TransitionAlpha::In(Ref<SceneObject>, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    const Ref<CanvasGroup> group = GroupOf(to);
    group->SetAlpha(0);
    to->SetAsLastSibling();
    onStart();
    Fade(group, 0, 1, _animationDuration, std::move(onComplete));
}
void TransitionAlpha::Out(Ref<SceneObject> currentView, Ref<SceneObject>, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    const Ref<CanvasGroup> group = GroupOf(currentView);
    Fade(group, 1, 0, _animationDuration, [group, onComplete] {
        onComplete();
        if (group) group->SetAlpha(1);  // it may be shown again
    });
}

void FadeTransition::In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    Fade(GroupOf(from), 1, 0, _animationDuration, [] {});
    Fade(GroupOf(to), 0, 1, _animationDuration, std::move(onComplete));
}
void FadeTransition::Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) {
    In(currentView, targetView, std::move(onStart), std::move(onComplete));
}

namespace {
void WhenPlaying(const Ref<SceneObject>& object, const std::string& state, TransitionStep onComplete) {
    const Ref<Animator> animator = object ? object->Get<Animator>() : Ref<Animator>();
    if (!animator) return onComplete();
    animator->WaitPlaying(state).Subscribe(ForTheProcess, {}, {}, std::move(onComplete));
}
}  // namespace

void TransitionWaitForAnimationToPlay::In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    to->SetAsFirstSibling();
    WhenPlaying(from, _outState, std::move(onComplete));
}
void TransitionWaitForAnimationToPlay::Out(Ref<SceneObject> currentView, Ref<SceneObject>, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    WhenPlaying(currentView, _outState, std::move(onComplete));
}

void ReadField(TransitionType& to, const std::string& word, const FieldSource&) {
    constexpr const char* names[] = {"None", "CenteredScale", "LeftSlide", "RightSlide", "TopSlide", "BottomSlide", "Appear", "Apha"};
    for (int i = 0; i < 8; ++i)
        if (word == names[i]) return void(to = static_cast<TransitionType>(i));
    throw std::runtime_error("'" + word + "' is no transition; there are None, CenteredScale, LeftSlide, RightSlide, TopSlide, BottomSlide, Appear and Apha");
}

std::shared_ptr<ITransition> ViewTransitionConfig::CreateTransition(TransitionType type) const {
    switch (type) {
        case TransitionType::CenteredScale: return std::make_shared<TransitionFromCenter>(_duration);
        case TransitionType::LeftSlide: return std::make_shared<TransitionFromLeft>(_duration);
        case TransitionType::RightSlide: return std::make_shared<TransitionFromRight>(_duration);
        case TransitionType::TopSlide: return std::make_shared<TransitionFromTop>(_duration);
        case TransitionType::BottomSlide: return std::make_shared<TransitionFromBottom>(_duration);
        case TransitionType::Appear: return std::make_shared<TransitionAppear>();
        case TransitionType::Apha: return std::make_shared<TransitionAlpha>(_duration);
        case TransitionType::None: break;
    }
    return nullptr;
}

}  // namespace Vandrel::Shell
