/*
 * Moves, scales and fades views as a navigator swaps them. A transition calls onStart, then
 * onComplete at the end of a tween or of a wait for an animator state, or before it returns when
 * it has neither. The tweens go through Tween, which counts turns in a Moving component on the
 * view, so that a later tween takes over from an earlier one without cutting off its completion.
 * PutAtRest uses the same count to silence tweens and undo what they did. ReadField and
 * CreateTransition turn a configured word into a transition.
 */
#include "shell/transitions.h"

#include "engine/animator.h"
#include "engine/graphics.h"
#include "foundation/easings.h"
#include "foundation/tween.h"
#include "navigation/dimming.h"
#include "navigation/rest.h"

namespace Vandrel::Shell {
namespace {

// Which transition moves a view now: one that was overtaken leaves it alone, and still comes to its end.
class Moving final : public Component {
public:
    // Each part counts its own turns, so a fade and a slide can run on one view together without
    // stopping each other.
    enum Part { Place, Size, Opacity };
    int Begin(Part part) { return ++_turns[part]; }
    bool Is(Part part, int turn) const { return _turns[part] == turn; }
    bool Touched(Part part) const { return _turns[part] > 0; }

private:
    // Indexed by Part; 0 means that no tween has begun on that part.
    std::array<int, 3> _turns{};
};

// A transition's steps run even when a view's object went meanwhile: the navigator must come to its end.
template <class T, class F>
void Tween(const Ref<SceneObject>& object, Moving::Part part, T from, T to, float seconds, F set, TransitionStep onComplete) {
    // A null object gets no Moving: its tween still takes its time and completes, but sets
    // nothing.
    const Ref<Moving> moving = object ? object->GetOrAdd<Moving>() : Ref<Moving>();
    // Taken before the tween starts, so the newest one holds the current turn. If a slide in has
    // turn 1 when a slide out begins, the count becomes 2, Is(Place, 1) turns false and the first
    // slide's values are dropped, while its onComplete still comes.
    const int turn = moving ? moving->Begin(part) : 0;
    RxTween::Make(from, to, seconds, Easings::Linear)
        .Subscribe(
            ForTheProcess,
            [moving, part, turn, set](T value) {
                // Tested on each value, since the view can go or be overtaken between two of them;
                // the subscription is bound to the process, not to the view.
                if (moving && moving->Is(part, turn)) set(*moving->Object(), value);
            },
            {}, std::move(onComplete));
}

void Move(const Ref<SceneObject>& object, Vec2 from, Vec2 to, float seconds, TransitionStep onComplete) {
    Tween(
        object, Moving::Place, from, to, seconds, [](SceneObject& view, Vec2 at) { view.SetLocalPosition(at); }, std::move(onComplete));
}

void Scale(const Ref<SceneObject>& object, float from, float to, float seconds, TransitionStep onComplete) {
    Tween(
        object, Moving::Size, from, to, seconds,
        [](SceneObject& view, float scale) {
            view.SetScale({scale, scale});
        },
        std::move(onComplete));
}

void SetAlpha(SceneObject& view, float alpha) { view.GetOrAdd<CanvasGroup>()->SetAlpha(alpha); }

void Fade(const Ref<SceneObject>& object, float from, float to, float seconds, TransitionStep onComplete) {
    // Put on at once, so the view does not keep its former opacity until the tween delivers a
    // value.
    if (object) SetAlpha(*object, from);
    Tween(object, Moving::Opacity, from, to, seconds, SetAlpha, std::move(onComplete));
}

// How far a view must travel to leave its surroundings: the parent's size, or its own when it has
// no parent. The object itself must not be null.
Vec2 SizeAround(const Ref<SceneObject>& object) {
    const Ref<SceneObject> parent = object->Parent();
    return parent ? parent->Size() : object->Size();
}

// Both steps have run when this returns, so a caller must be ready for its completion inside the
// call. A null top leaves the sibling order as it is.
void AtOnce(const Ref<SceneObject>& top, const TransitionStep& onStart, const TransitionStep& onComplete) {
    if (top) top->SetAsLastSibling();
    onStart();
    onComplete();
}

}  // namespace

// Only parts that a tween has touched are reset, so a view that was never tweened keeps its layout
// and opacity.
void PutAtRest(const Ref<SceneObject>& view) {
    const Ref<Moving> moving = view ? view->Get<Moving>() : Ref<Moving>();
    if (!moving) return;
    for (const Moving::Part part : {Moving::Place, Moving::Size, Moving::Opacity}) {
        if (!moving->Touched(part)) continue;
        // Takes a turn that no tween holds, so one still running cannot set its values over the
        // reset.
        moving->Begin(part);
        if (part == Moving::Opacity) SetAlpha(*view, 1);
        else view->StretchOverParent();
    }
}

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
    // Passes no view to raise: what lay under the overlay keeps its place among its siblings.
    AtOnce({}, onStart, onComplete);
}
// Emits and completes straight away, so whoever waits for the background goes on without delay.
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
    // Placed outside and on top before onStart, so that step already finds the view where its
    // slide begins.
    to->SetLocalPosition(outside);
    to->SetAsLastSibling();
    onStart();
    Move(to, outside, {}, _animationDuration, std::move(onComplete));
}
void SlideTransition::Out(Ref<SceneObject> currentView, Ref<SceneObject>, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    // The view is left outside at the end; PutAtRest is what stretches it over its parent again.
    Move(currentView, {}, _outside * SizeAround(currentView), _animationDuration, std::move(onComplete));
}

void DefaultNavigationTransition::In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    // With a parent 1080 wide, the new view starts at x = 1080 and ends at 0 while the old one
    // goes from 0 to -1080, so their edges stay together all the way.
    const Vec2 right = Vec2{SizeAround(to).x, 0};
    to->SetLocalPosition(right);
    to->SetAsLastSibling();
    onStart();
    // There may be no view to push aside. Its move carries an empty step, so that onComplete runs
    // once, with the entering view.
    if (from) Move(from, {}, -right, _animationDuration, [] {});
    Move(to, right, {}, _animationDuration, std::move(onComplete));
}
void DefaultNavigationTransition::Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) {
    const Vec2 right = Vec2{SizeAround(targetView).x, 0};
    // The mirror of In: the returning view waits on the left, at -1080 in the same example, and
    // both travel right.
    targetView->SetLocalPosition(-right);
    targetView->SetAsLastSibling();
    onStart();
    Move(currentView, {}, right, _animationDuration, [] {});
    Move(targetView, -right, {}, _animationDuration, std::move(onComplete));
}

void TransitionFromCenter::In(Ref<SceneObject>, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    // Shrunk to nothing before it is raised and started, or it could show at full size before it
    // grows.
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
    // A jump rather than a tween: with a parent 1920 high the view lands at y = -1920, and
    // completion follows in the same call.
    currentView->SetLocalPosition({0, -SizeAround(currentView).y});
    onComplete();
}

void TransitionAlpha::In(Ref<SceneObject>, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    // Made transparent before it is raised, or it would cover the other views until Fade begins.
    SetAlpha(*to, 0);
    to->SetAsLastSibling();
    onStart();
    Fade(to, 0, 1, _animationDuration, std::move(onComplete));
}
void TransitionAlpha::Out(Ref<SceneObject> currentView, Ref<SceneObject>, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    Fade(currentView, 1, 0, _animationDuration, std::move(onComplete));
}

void TransitionReveal::In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    to->SetAsLastSibling();
    onStart();
    Fade(from, 1, 0, _animationDuration, std::move(onComplete));
}

void FadeTransition::In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    // Both fades last equally long and only the entering view's reports the end. A null from is
    // fine here, as Fade and Tween both allow it. The sibling order is left alone.
    Fade(from, 1, 0, _animationDuration, [] {});
    Fade(to, 0, 1, _animationDuration, std::move(onComplete));
}
void FadeTransition::Out(Ref<SceneObject> currentView, Ref<SceneObject> targetView, TransitionStep onStart, TransitionStep onComplete) {
    // The leaving view stands in for from and the returning one for to, so the way back is the
    // same cross-fade.
    In(currentView, targetView, std::move(onStart), std::move(onComplete));
}

namespace {
void WhenPlaying(const Ref<SceneObject>& object, const std::string& state, TransitionStep onComplete) {
    const Ref<Animator> animator = object ? object->Get<Animator>() : Ref<Animator>();
    // With no object or no animator there is no state to wait for, so the navigator's step runs at
    // once instead of being held up.
    if (!animator) return onComplete();
    // Only the end of the stream matters, hence the empty handlers; bound to the process, the wait
    // does not hang on the view's own lifetime.
    animator->WaitPlaying(state).Subscribe(ForTheProcess, {}, {}, std::move(onComplete));
}
}  // namespace

void TransitionWaitForAnimationToPlay::In(Ref<SceneObject> from, Ref<SceneObject> to, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    // Goes beneath its siblings, so that from stays above it until its out state plays.
    to->SetAsFirstSibling();
    WhenPlaying(from, _outState, std::move(onComplete));
}
void TransitionWaitForAnimationToPlay::Out(Ref<SceneObject> currentView, Ref<SceneObject>, TransitionStep onStart, TransitionStep onComplete) {
    onStart();
    WhenPlaying(currentView, _outState, std::move(onComplete));
}

void ReadField(TransitionType& to, const std::string& word, const FieldSource&) {
    // The position in this list becomes the enum value, so the order must match TransitionType:
    // "RightSlide" is found at 3 and cast from 3. A new type needs its word here, the loop's bound
    // raised and a case in CreateTransition. "Apha" has to be written just so in the data, since
    // any other word throws and leaves the field unchanged.
    constexpr const char* names[] = {"None", "CenteredScale", "LeftSlide", "RightSlide", "TopSlide", "BottomSlide", "Appear", "Apha"};
    for (int i = 0; i < 8; ++i)
        if (word == names[i]) return void(to = static_cast<TransitionType>(i));
    throw std::runtime_error("'" + word +
                             "' is no transition; there are None, CenteredScale, LeftSlide, RightSlide, TopSlide, BottomSlide, Appear and Apha");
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
    // None gives a null pointer, which callers must expect; UnityView::DismissOverlay, for one,
    // passes it on as no transition.
    return nullptr;
}

}  // namespace Vandrel::Shell
