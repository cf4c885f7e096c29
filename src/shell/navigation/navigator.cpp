/*
 * Keeps a stack of views and moves them on and off with transitions. An entry with an overlay
 * transition is a popup, one without is a screen, and a screen covers all that lies under it. A
 * change first finishes running transitions in Begin, then alters the stack and tells the views,
 * and leaves the rest to a step wrapped by Ending. Views may close or destroy themselves whenever
 * they are told something, so the code works on copies and looks again afterwards. A navigator is
 * a view itself and passes what it is told on to its own views, so navigators can be nested.
 */
#include "shell/navigator.h"

#include "engine/application.h"
#include "engine/graphics.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "foundation/scene_extensions.h"
#include "navigation/rest.h"
#include "shell/canvases.h"
#include "shell/transitions.h"

namespace Vandrel::Shell {
namespace {

constexpr float defaultSeconds = 0.2f;

std::shared_ptr<IOverlayTransition> AsOverlay(const std::shared_ptr<ITransition>& transition) {
    return transition ? std::make_shared<OverlayTransitionAdapter>(transition) : nullptr;
}
// The order of the list is the order of preference. Create gives a navigator both default
// transitions, so a list that ends with one of them finds something.
template <class T>
std::shared_ptr<T> FirstOf(std::initializer_list<std::shared_ptr<T>> choices) {
    for (const std::shared_ptr<T>& one : choices)
        if (one) return one;
    return nullptr;
}
Ref<SceneObject> ObjectOf(const Ref<View>& view) { return view ? view->Object() : Ref<SceneObject>(); }
// True for the view's own object and for anything below it. The walk up the parents runs out at
// the root, which leaves object empty.
bool IsWithin(Ref<SceneObject> object, const Ref<View>& view) {
    if (!view) return false;
    while (object && object != view->Object()) object = object->Parent();
    return object.Present();
}
void Hide(const Ref<View>& view) {
    if (!view) return;
    view->Object()->SetActive(false);
    PutAtRest(ObjectOf(view));
}
// Who is on the way out, or under a screen that arrives, hears no more taps.
void SetAdmitsInput(const Ref<View>& view, bool on) {
    if (view) view->Object()->GetOrAdd<CanvasGroup>()->SetAdmitsInput(on);
}
// A screen that misses something because its file is damaged would stand there and do nothing, however often it is tried.
void EndIfDamaged(const std::exception_ptr& error) {
    if (IsA<GoneError>(error) && !Resources::Damage().empty())
        Application::Fail("the game's files are damaged, install it again: " + Resources::Damage());
}
// What a view does wrong when it is told of something costs it that, and never the change of screens.
void Tell(const Ref<View>& view, void (View::*of)()) {
    if (!view) return;
    // Taken before the call, because the view may be gone when the log needs its name.
    const std::string name = view->Object()->Name();
    try {
        ((*view).*of)();
    } catch (...) {
        Log(Severity::Error, "navigation: " + name + ": " + TextOf(std::current_exception()));
        EndIfDamaged(std::current_exception());
    }
}
// Disappear has shut out the taps. They are let in again here, since the view may be kept and
// shown another time.
void Unload(const Ref<View>& view) {
    SetAdmitsInput(view, true);
    Tell(view, &View::DoUnload);
}
// Out of its parent's way, where nothing draws it.
void Detach(const Ref<View>& view) {
    if (view) view->Object()->SetParent({}, Keep::WorldPlace);
}

}  // namespace

Navigator::Navigator() = default;
Navigator::~Navigator() = default;

using Builder = Navigator::Builder;
Builder Navigator::WithRootView(const Ref<View>& rootView) { return Builder().RootView(rootView); }
Builder& Builder::RootView(const Ref<View>& rootView) { return _rootView = rootView, *this; }
Builder& Builder::OverlayParentTransform(const Ref<SceneObject>& parent) { return _overlayParentTransform = parent, *this; }
Builder& Builder::Name(const std::string& name) { return _name = name, *this; }
Builder& Builder::DefaultOverlayTransition(const std::shared_ptr<ITransition>& transition) {
    return _defaultOverlayTransitionLegacy = transition, *this;
}
Builder& Builder::DefaultOverlayTransition(const std::shared_ptr<IOverlayTransition>& transition) {
    return _defaultOverlayTransition = transition, *this;
}
Builder& Builder::DefaultNavigationTransition(const std::shared_ptr<ITransition>& transition) {
    return _defaultNavigationTransition = transition, *this;
}
Builder& Builder::ParentTransform(const Ref<SceneObject>& transform) { return _parentTransform = transform, *this; }
Builder& Builder::Animated(bool animated) { return _animated = animated, *this; }
Builder& Builder::DoWhenBackOnEmptyStack(std::function<void()> action) { return _doWhenBackOnEmptyStack = std::move(action), *this; }
Builder& Builder::Canvas(const Ref<SceneObject>& canvas) { return _canvas = canvas, *this; }
Ref<Navigator> Builder::Build() {
    if (!_rootView) throw std::runtime_error("Root view is expected");
    return Create(*this);
}

// Makes the navigator's object with the root view on its stack, but loads nothing and leaves the
// object inactive. StartNavigation does the rest for a navigator that stands alone; one that is
// pushed onto another is loaded and activated by that push.
Ref<Navigator> Navigator::Create(const Builder& from) {
    const Ref<SceneObject> canvas = from._canvas ? from._canvas : CanvasUtilities::GetOrInstantiateCanvas("views");
    const Ref<SceneObject> object = SceneObject::Create(from._name + "Navigator", from._parentTransform ? from._parentTransform : canvas);
    GameObjectExtensions::ScaleOne(object);
    object->StretchOverParent();
    object->Add<CanvasGroup>();
    const Ref<Navigator> made = object->Add<Navigator>();
    made->_overlayParentTransform = from._overlayParentTransform;
    made->_doWhenBackOnEmptyStack = from._doWhenBackOnEmptyStack ? from._doWhenBackOnEmptyStack : [] {};

    const std::shared_ptr<IOverlayTransition> overlay = FirstOf({from._defaultOverlayTransition, AsOverlay(from._defaultOverlayTransitionLegacy)});
    // The transitions of the builder count as a pair: with just one of them set, both built-in
    // ones are used, at 0.2 each. Without animation both are empty ones, whatever was set.
    if (!from._animated) {
        made->_navigationTransition = std::make_shared<EmptyTransition>();
        made->_overlayTransition = std::make_shared<EmptyOverlayTransition>();
    } else if (from._defaultNavigationTransition && overlay) {
        made->_navigationTransition = from._defaultNavigationTransition;
        made->_overlayTransition = overlay;
    } else {
        made->_navigationTransition = std::make_shared<DefaultNavigationTransition>(defaultSeconds);
        made->_overlayTransition = AsOverlay(std::make_shared<TransitionFromBottom>(defaultSeconds));
    }

    made->Place(from._rootView, object, nullptr);
    from._rootView->Object()->SetActive(true);
    object->SetActive(false);
    return made;
}

// The object is activated first, then the root view loads its inner views and itself before it
// hears that it appears. An exception from loading goes to the caller.
void Navigator::StartNavigation() {
    Object()->SetActive(true);
    DoLoadInnerViews();
    DoLoad();
    DoAppear();
}

// May be empty although the stack isn't, when the view on top was destroyed. With A under a
// destroyed B, Top is empty and CurrentView gives A.
Ref<View> Navigator::Top() const { return _viewStack.empty() ? Ref<View>() : _viewStack.back().view; }
Ref<View> Navigator::CurrentView() const {
    for (auto entry = _viewStack.rbegin(); entry != _viewStack.rend(); ++entry)
        if (entry->view) return entry->view;
    throw std::runtime_error("The navigator has no view");
}
bool Navigator::IsVisible() const { return _isVisible; }
void Navigator::SetVisible(bool visible) { _isVisible = visible; }
void Navigator::DoWhenBackOnEmptyStack(std::function<void()> action) { _doWhenBackOnEmptyStack = std::move(action); }

// The pointer goes into the vector and holds until the next change of the stack. An empty view
// matches no entry, not even that of a destroyed view.
Navigator::Entry* Navigator::Find(const Ref<View>& view) {
    const auto found = std::find_if(_viewStack.begin(), _viewStack.end(), [&](const Entry& entry) { return view && entry.view == view; });
    return found == _viewStack.end() ? nullptr : &*found;
}
// Asks for the views whose exit is still running. They are off the stack, but their objects are
// still there.
bool Navigator::IsLeaving(const Ref<SceneObject>& object) const {
    return std::any_of(_leaving.begin(), _leaving.end(), [&](const Ref<View>& view) { return IsWithin(object, view); });
}
// Searches from the top down to the view. In home, popup, shop, tip, where home and shop are
// screens, home and popup are under a screen, while shop and tip aren't.
bool Navigator::UnderAScreen(const Ref<View>& view) const {
    for (auto entry = _viewStack.rbegin(); entry != _viewStack.rend() && entry->view != view; ++entry)
        if (!entry->overlay) return true;
    return false;
}

// NavigateView turns this logic_error into a NavigationException.
void Navigator::Admit(const Ref<View>& view) const {
    if (view->HasNavigator()) throw std::logic_error("Cannot navigate to a view instance that already has a navigator");
}

// Each change of the stack starts from a settled one, without views that were destroyed on it.
void Navigator::Begin() {
    EndTransitions();
    std::erase_if(_viewStack, [](const Entry& entry) { return !entry.view; });
}
void Navigator::EndTransitions() {
    // Takes the first ending anew each time, because a step that runs can add endings or remove
    // them. The step is emptied before it runs, so the transition's own callback finds nothing
    // left to do when it comes later.
    while (!_endings.empty()) {
        const std::shared_ptr<Step> end = _endings.front();
        _endings.erase(_endings.begin());
        if (const Step run = std::exchange(*end, {})) run();
    }
}
// For a transition's onComplete: runs once, there or in EndTransitions, whichever comes first.
Navigator::Step Navigator::Ending(Step end) {
    const auto once = std::make_shared<Step>(std::move(end));
    _endings.push_back(once);
    // The step runs even if the navigator is gone by then, which is why the steps handed in here
    // check self. If a second push comes while the first is still moving, Begin runs the first
    // one's step, and the late callback finds it empty.
    return [self = Ref<Navigator>(this), once] {
        if (self) std::erase(self->_endings, once);
        if (const Step run = std::exchange(*once, {})) run();
    };
}

// A null overlay makes the entry a screen. The view counts as appeared only later, through Appear.
void Navigator::Place(const Ref<View>& view, const Ref<SceneObject>& parent, const std::shared_ptr<IOverlayTransition>& overlay) {
    const Ref<SceneObject> object = view->Object();
    object->SetParent(parent, Keep::WorldPlace);
    object->StretchOverParent();
    GameObjectExtensions::ScaleOne(object);
    _viewStack.push_back({view, overlay});
    view->SetNavigator(Ref<Navigator>(this));
}

// A view that can't be loaded isn't shown: all is as before.
void Navigator::Load(const Ref<View>& view, const Step& restore) {
    try {
        view->DoLoad();
        if (!view) throw std::runtime_error("The view went while it was loaded");
    } catch (...) {
        EndIfDamaged(std::current_exception());
        // The view has to be off the stack before restore runs: as a screen on top it would keep
        // Appear from reaching the views under it. An entry whose view was destroyed while loading
        // goes as well.
        std::erase_if(_viewStack, [&](const Entry& entry) { return !entry.view || entry.view == view; });
        if (view) view->SetNavigator({});
        Hide(view);
        restore();
        throw;
    }
}

void Navigator::Appear(const Ref<View>& view) {
    Entry* entry = Find(view);
    // Does nothing for a view that has left the stack, has appeared already or lies under a
    // screen. While the navigator isn't visible, popups still appear, but screens don't.
    if (!entry || entry->appeared || UnderAScreen(view) || (!_isVisible && !entry->overlay)) return;
    // Set before the view is told, so that a nested call doesn't tell it twice. The entry isn't
    // touched after that, since DoAppear may change the stack.
    entry->appeared = true;
    SetAdmitsInput(view, true);
    Tell(view, &View::DoAppear);
}
void Navigator::Disappear(Entry& entry) {
    entry.appeared = false;
    // Copied, because the entry may lie in the stack and be gone once the view has been told.
    const Ref<View> view = entry.view;
    SetAdmitsInput(view, false);
    Tell(view, &View::DoDisappear);
}

// The topmost screen and the popups over it come and go together: what is hidden hears nothing, and shows nothing.
void Navigator::AppearInSight() {
    // A copy, as DoAppear may push or close something. It goes from the bottom up, so a screen
    // hears of it before its popups.
    const std::vector<Entry> stack = _viewStack;
    for (const Entry& entry : stack)
        if (entry.view) Appear(entry.view);
}
// Goes down from the given index and stops after the first screen. With home, shop, tip and index
// 2, tip hears of it first, then shop, and home isn't asked. Each view is looked up again, because
// the one before may have changed the stack.
void Navigator::DisappearInSight(std::size_t from) {
    for (std::vector<Entry> stack(_viewStack.begin(), _viewStack.begin() + std::ptrdiff_t(from) + 1); !stack.empty(); stack.pop_back()) {
        if (Entry* entry = Find(stack.back().view); entry && entry->appeared) Disappear(*entry);
        if (!stack.back().overlay) return;
    }
}

// What lies under the topmost screen isn't drawn, popups and what they dim included; and comes back as it was.
void Navigator::Cover() {
    const std::vector<Entry> stack = _viewStack;
    for (const Entry& entry : stack) {
        if (!entry.view || !UnderAScreen(entry.view)) continue;
        if (entry.overlay) entry.overlay->FadeOutBackground(entry.view->Object()).Subscribe(ForTheProcess);
        Hide(entry.view);
    }
}
void Navigator::Uncover() {
    const std::vector<Entry> stack = _viewStack;
    for (const Entry& entry : stack) {
        // A view that is still active wasn't covered, so its background isn't faded in a second
        // time.
        if (!entry.view || UnderAScreen(entry.view) || entry.view->Object()->ActiveSelf()) continue;
        if (entry.overlay) entry.overlay->FadeInBackground(entry.view->Object()).Subscribe(ForTheProcess);
        entry.view->Object()->SetActive(true);
    }
}

// Without a transition.
void Navigator::Remove(std::size_t index) {
    Entry entry = _viewStack[index];
    _viewStack.erase(_viewStack.begin() + std::ptrdiff_t(index));
    if (!entry.view) return;
    if (entry.overlay) entry.overlay->FadeOutBackground(entry.view->Object()).Subscribe(ForTheProcess);
    Detach(entry.view);
    Disappear(entry);
    Unload(entry.view);
    // Unloading may have destroyed the view, or it may have been shown again meanwhile. In both
    // cases it isn't to be hidden.
    if (entry.view && !entry.view->HasNavigator()) Hide(entry.view);
}
// Keeps the lowest entries, as many as from says, and the top one. With A, B, C, D and from 1, C
// goes first, then B, and A and D stay. With from 0 D alone is left.
void Navigator::RemoveBelowTop(std::size_t from) {
    while (_viewStack.size() > from + 1) Remove(_viewStack.size() - 2);
}

void Navigator::PushView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition) {
    Begin();
    Admit(view);
    const Ref<View> before = Top();
    // The old screen and its popups hear that they disappear before the new view loads. If loading
    // fails, AppearInSight takes that back.
    if (before) DisappearInSight(_viewStack.size() - 1);
    Place(view, Object(), nullptr);
    view->DoLoadInnerViews();
    Load(view, [this] { AppearInSight(); });
    if (!Find(view)) return;  // it left again at once
    const Ref<Navigator> self(this);
    FirstOf({transition, view->GetTransition(), _navigationTransition})
        ->In(
            ObjectOf(before), view->Object(), [view] { view->Object()->SetActive(true); }, Ending([self, view] {
                PutAtRest(ObjectOf(view));
                if (!self) return;
                // The old views are covered here and not earlier, because they can still be seen
                // while the new one moves in.
                self->Appear(view);
                self->Cover();
            }));
}

void Navigator::ReplaceView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition) {
    Begin();
    Admit(view);
    // It belonged to a popup opened earlier. Forgotten, it can't decide how a later view is
    // dismissed.
    _lastOverlayTransition = nullptr;
    Entry before;
    if (!_viewStack.empty()) {
        before = _viewStack.back();
        _viewStack.pop_back();
        if (before.overlay) before.overlay->FadeOutBackground(before.view->Object()).Subscribe(ForTheProcess);
        Disappear(before);
    }
    Place(view, Object(), nullptr);
    // before is captured after Disappear has cleared its appeared flag. Without that, Appear would
    // take the restored view for one that has appeared already and not tell it.
    Load(view, [this, before] {
        if (!before.view) return;
        _viewStack.push_back(before);
        if (before.overlay) before.overlay->FadeInBackground(before.view->Object()).Subscribe(ForTheProcess);
        Appear(before.view);
    });
    if (!Find(view)) {  // it left again at once
        Hide(before.view);
        return Unload(before.view);
    }
    if (before.overlay && _viewStack.size() > 1) {  // a screen in place of a popup: what the popup lay over is gone from sight
        Tell(_viewStack[_viewStack.size() - 2].view, &View::DoDismissedOverlay);
        DisappearInSight(_viewStack.size() - 2);
    }
    // Marks the old view as leaving until the step below runs, so that Dismiss and a nested
    // navigator don't close it a second time.
    _leaving.push_back(before.view);
    const Ref<Navigator> self(this);
    FirstOf({transition, view->GetTransition(), _navigationTransition})
        ->In(
            ObjectOf(before.view), view->Object(), [view] { view->Object()->SetActive(true); }, Ending([self, view, left = before.view] {
                PutAtRest(ObjectOf(view));
                if (self) {
                    std::erase(self->_leaving, left);
                    self->Appear(view);
                    self->Cover();
                }
                Hide(left);
                Unload(left);
            }));
}

void Navigator::RestartNavigation(const Ref<View>& view, const std::shared_ptr<ITransition>& transition) {
    Begin();
    // Asked before the stack is cut down, so that a view that is refused leaves it whole. After
    // that, A, B, C becomes C, and C gives way to the new view with a transition. If that view
    // fails to load, C comes back, but A and B are gone.
    Admit(view);
    MakeCurrentViewRoot();
    ReplaceView(view, transition);
}

// The common part of PopView and DismissView; out plays the transition they chose. They choose it
// before they call, since the top entry and _lastOverlayTransition are dropped here. The stack
// must not be empty, which BackOnLastView has seen to.
void Navigator::GoBack(const std::function<void(Ref<SceneObject>, Ref<SceneObject>, Step, Step)>& out) {
    Entry entry = _viewStack.back();
    _viewStack.pop_back();
    _lastOverlayTransition = nullptr;
    const bool popup = entry.overlay != nullptr;
    const Ref<View> leaving = entry.view, next = Top();
    if (popup) entry.overlay->FadeOutBackground(leaving->Object()).Subscribe(ForTheProcess);
    _leaving.push_back(leaving);
    Disappear(entry);
    const Ref<Navigator> self(this);
    const Step onStart = [self, popup] {
        // A screen beneath has to be drawn from the start of the transition. Under a popup nothing
        // was covered.
        if (!popup) self->Uncover();
    };
    const Step onComplete = Ending([self, leaving, next, popup] {
        if (self) std::erase(self->_leaving, leaving);
        Hide(leaving);
        Detach(leaving);
        PutAtRest(ObjectOf(next));
        // A popup is unloaded first, and the view under it hears DoDismissedOverlay, as it had not
        // disappeared. After a screen, the views beneath appear again before the old one is
        // unloaded.
        if (popup) {
            Unload(leaving);
            if (self && self->Find(next)) Tell(next, &View::DoDismissedOverlay);
        } else {
            if (self) self->AppearInSight();
            Unload(leaving);
        }
    });
    if (leaving) return out(leaving->Object(), ObjectOf(next), onStart, onComplete);
    onStart();  // it was destroyed when it heard of it
    onComplete();
}

// Returns true if going back was dealt with here, because a single view is left. A nested
// navigator then asks its parent to pop it as a whole, unless it is on its way out already, so a
// second tap doesn't close what lies beneath. The action is copied, since it may replace itself or
// end this navigator.
bool Navigator::BackOnLastView() {
    if (_viewStack.empty()) throw std::logic_error("Can't go back when stack is empty");
    if (_viewStack.size() > 1) return false;
    if (navigator) {
        if (!navigator->IsLeaving(Object())) navigator->PopView();
    } else {
        const auto action = _doWhenBackOnEmptyStack;
        action();
    }
    return true;
}

void Navigator::PopView(const std::shared_ptr<ITransition>& transition) {
    Begin();
    if (BackOnLastView()) return;
    const std::shared_ptr<ITransition> way = FirstOf({transition, Top()->GetTransition(), _navigationTransition});
    GoBack([way](Ref<SceneObject> leaving, Ref<SceneObject> next, Step onStart, Step onComplete) {
        way->Out(leaving, next, std::move(onStart), std::move(onComplete));
    });
}

void Navigator::DismissView() { DismissView(std::shared_ptr<IOverlayTransition>()); }
void Navigator::DismissView(const std::shared_ptr<ITransition>& transition) { DismissView(AsOverlay(transition)); }
void Navigator::DismissView(const std::shared_ptr<IOverlayTransition>& transition) {
    Begin();
    if (BackOnLastView()) return;
    // The caller's way out goes first, then the view's own, then the one the last popup came in
    // with, then the default.
    const std::shared_ptr<IOverlayTransition> way = FirstOf({transition, Top()->GetOverlayTransition(), _lastOverlayTransition, _overlayTransition});
    GoBack([way](Ref<SceneObject> leaving, Ref<SceneObject> next, Step onStart, Step onComplete) {
        way->Out(leaving, next, std::move(onStart), std::move(onComplete));
    });
}

bool Navigator::Dismiss(const Ref<View>& popup, const std::shared_ptr<IOverlayTransition>& transition) {
    if (!popup || IsLeaving(popup->Object())) return false;
    Begin();
    // Asked again, because Begin can finish a transition that destroys the popup.
    if (!popup) return false;
    const auto at = std::find_if(_viewStack.begin(), _viewStack.end(), [&](const Entry& entry) { return IsWithin(popup->Object(), entry.view); });
    if (at == _viewStack.end() || at + 1 == _viewStack.end()) return DismissView(transition), true;
    // The root isn't taken away from under other views.
    if (at == _viewStack.begin()) return false;
    // Read before Remove, which makes the iterator invalid. In home, popup, shop, closing the
    // popup tells home at once, since no other popup over home will do so. In home, first, second,
    // closing first tells nobody: home hears of it when second closes.
    const bool overlay = at->overlay != nullptr, underAScreen = !(at + 1)->overlay;
    const Ref<View> below = (at - 1)->view;
    Remove(std::size_t(at - _viewStack.begin()));
    if (overlay && underAScreen) {  // what it lay over has been out of sight since that screen came
        Tell(below, &View::DoDismissedOverlay);
    }
    return true;
}

void Navigator::PushOverlayView(const Ref<View>& view) { PushOverlayView(view, std::shared_ptr<IOverlayTransition>()); }
void Navigator::PushOverlayView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition) {
    PushOverlayView(view, AsOverlay(transition));
}
void Navigator::PushOverlayView(const Ref<View>& view, const std::shared_ptr<IOverlayTransition>& transition) {
    Begin();
    Admit(view);
    const std::shared_ptr<IOverlayTransition> in = FirstOf({transition, view->GetOverlayTransition(), _overlayTransition});
    const Ref<View> below = Top();
    // The view below gets DoShownOverlay and not DoDisappear, since it stays in sight. If the
    // popup fails to load, DoDismissedOverlay makes up for it.
    Tell(below, &View::DoShownOverlay);
    // The transition is stored in the entry: it marks it as a popup, and the same object later
    // fades out the background that it fades in below.
    Place(view, _overlayParentTransform ? _overlayParentTransform : Object(), in);
    Load(view, [below] { Tell(below, &View::DoDismissedOverlay); });
    if (!Find(view)) return;
    // Comes after loading, so a popup that fails or closes at once leaves no background behind.
    in->FadeInBackground(view->Object()).Subscribe(ForTheProcess);
    _lastOverlayTransition = in;
    const Ref<Navigator> self(this);
    in->In(
        {}, view->Object(), [view] { view->Object()->SetActive(true); }, Ending([self, view] {
            PutAtRest(ObjectOf(view));
            if (self) self->Appear(view);
        }));
}

void Navigator::PopToRootView(const std::shared_ptr<ITransition>& transition) {
    Begin();
    if (_viewStack.size() <= 1) return;
    // With A, B, C, D, the views C and B go without a transition, and then D leaves with one and
    // uncovers A.
    RemoveBelowTop(1);
    PopView(transition);
}
void Navigator::MakeCurrentViewRoot() {
    Begin();
    RemoveBelowTop(0);
}
// Empties the stack from the top down without transitions. After that CurrentView throws, and so
// does going back, until something is placed again.
void Navigator::Clear() {
    Begin();
    _lastOverlayTransition = nullptr;
    while (!_viewStack.empty()) Remove(_viewStack.size() - 1);
}
void Navigator::SetStack(const NavigatorStack& stack) {
    // All are asked before Clear, so that a refusal leaves the old stack alone. A view that is on
    // this stack already is refused, too.
    for (const Ref<View>& view : stack.Views) Admit(view);
    Clear();
    for (const Ref<View>& view : stack.Views) {
        Place(view, Object(), nullptr);
        // Nothing is restored on failure: the old stack is gone by then, and the views loaded
        // before the failing one stay.
        Load(view, [] {});
    }
    const Ref<View> top = Top();
    if (!top) return;
    top->Object()->SetActive(true);
    Appear(top);
    Cover();
}

void Navigator::DoAppear() { AppearInSight(); }
void Navigator::DoDisappear() {
    if (!_viewStack.empty()) DisappearInSight(_viewStack.size() - 1);
}
// What is registered through the navigator goes to the view on top at that moment and stays with
// it when the stack changes. Its own set serves while there is no view on top.
View::SideEffects& Navigator::Registered() {
    const Ref<View> top = Top();
    return top ? top->Registered() : _sideEffects;
}

void Navigator::DoUnload() {
    Begin();
    while (!_viewStack.empty()) {
        const Entry entry = _viewStack.back();
        // Popped before it is unloaded, so that a view that closes itself meanwhile isn't found on
        // the stack any more.
        _viewStack.pop_back();
        if (entry.overlay && entry.view) entry.overlay->FadeOutBackground(entry.view->Object()).Subscribe(ForTheProcess);
        Hide(entry.view);
        Unload(entry.view);
    }
    navigator = {};
    // The children are taken out before the object is destroyed, so that views kept for another
    // showing don't go with it.
    for (const Ref<SceneObject>& child : Object()->Children()) child->SetParent({}, Keep::WorldPlace);
    Object()->Destroy();
}
// This and the calls below reach the topmost view that still exists, and throw a runtime_error if
// there is none.
void Navigator::DoLoad() { CurrentView()->DoLoad(); }
void Navigator::DoShownOverlay() { CurrentView()->DoShownOverlay(); }
void Navigator::DoDismissedOverlay() { CurrentView()->DoDismissedOverlay(); }
void Navigator::DoLoadInnerViews() { CurrentView()->DoLoadInnerViews(); }

}  // namespace Vandrel::Shell
