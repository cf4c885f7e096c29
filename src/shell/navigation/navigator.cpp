#include "shell/navigator.h"

#include "engine/graphics.h"
#include "engine/log.h"
#include "foundation/scene_extensions.h"
#include "shell/canvases.h"
#include "shell/transitions.h"

namespace Vandrel::Shell {
namespace {

constexpr float defaultSeconds = 0.2f;

std::shared_ptr<IOverlayTransition> AsOverlay(const std::shared_ptr<ITransition>& transition) {
    return transition ? std::make_shared<OverlayTransitionAdapter>(transition) : nullptr;
}
template <class T>
std::shared_ptr<T> FirstOf(std::initializer_list<std::shared_ptr<T>> choices) {
    for (const std::shared_ptr<T>& one : choices)
        if (one) return one;
    return nullptr;
}
void Hide(const Ref<View>& view) {
    if (view) view->Object()->SetActive(false);
}
// What a view does wrong when it is told of something costs it that, and never the change of screens.
void Tell(const Ref<View>& view, void (View::*of)()) {
    if (!view) return;
    const std::string name = view->Object()->Name();
    try {
        ((*view).*of)();
    } catch (...) {
        Log(Severity::Error, "navigation: " + name + ": " + TextOf(std::current_exception()));
    }
}
void Unload(const Ref<View>& view) { Tell(view, &View::DoUnload); }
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
Builder& Builder::DefaultOverlayTransition(const std::shared_ptr<ITransition>& transition) { return _defaultOverlayTransitionLegacy = transition, *this; }
Builder& Builder::DefaultOverlayTransition(const std::shared_ptr<IOverlayTransition>& transition) { return _defaultOverlayTransition = transition, *this; }
Builder& Builder::DefaultNavigationTransition(const std::shared_ptr<ITransition>& transition) { return _defaultNavigationTransition = transition, *this; }
Builder& Builder::ParentTransform(const Ref<SceneObject>& transform) { return _parentTransform = transform, *this; }
Builder& Builder::Animated(bool animated) { return _animated = animated, *this; }
Builder& Builder::DoWhenBackOnEmptyStack(std::function<void()> action) { return _doWhenBackOnEmptyStack = std::move(action), *this; }
Builder& Builder::Canvas(const Ref<SceneObject>& canvas) { return _canvas = canvas, *this; }
Ref<Navigator> Builder::Build() {
    if (!_rootView) throw std::runtime_error("Root view is expected");
    return Create(*this);
}

Ref<Navigator> Navigator::Create(const Builder& from) {
    const Ref<SceneObject> canvas = from._canvas ? from._canvas : GetCanvasObject("views");
    const Ref<SceneObject> object = SceneObject::Create(from._name + "Navigator", from._parentTransform ? from._parentTransform : canvas);
    GameObjectExtensions::ScaleOne(object);
    object->StretchOverParent();
    object->Add<CanvasGroup>();
    const Ref<Navigator> made = object->Add<Navigator>();
    made->_overlayParentTransform = from._overlayParentTransform;
    made->_doWhenBackOnEmptyStack = from._doWhenBackOnEmptyStack ? from._doWhenBackOnEmptyStack : [] {};

    const std::shared_ptr<IOverlayTransition> overlay = FirstOf({from._defaultOverlayTransition, AsOverlay(from._defaultOverlayTransitionLegacy)});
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

    made->Place(from._rootView, object);
    from._rootView->Object()->SetActive(true);
    object->SetActive(false);
    return made;
}

void Navigator::StartNavigation() {
    Object()->SetActive(true);
    const Ref<View> root = CurrentView();
    root->DoLoadInnerViews();
    root->DoLoad();
    root->DoAppear();
}

Ref<View> Navigator::Top() const { return _viewStack.empty() ? Ref<View>() : _viewStack.back(); }
Ref<View> Navigator::CurrentView() const {
    if (_viewStack.empty()) throw std::runtime_error("The navigator has no view");
    return _viewStack.back();
}
bool Navigator::IsVisible() const { return _isVisible; }
void Navigator::SetVisible(bool visible) { _isVisible = visible; }
void Navigator::DoWhenBackOnEmptyStack(std::function<void()> action) { _doWhenBackOnEmptyStack = std::move(action); }
bool Navigator::Holds(const Ref<View>& view) const { return view && std::find(_viewStack.begin(), _viewStack.end(), view) != _viewStack.end(); }

void Navigator::Admit(const Ref<View>& view) const {
    if (view->HasNavigator()) throw std::logic_error("Cannot navigate to a view instance that already has a navigator");
}

void Navigator::Place(const Ref<View>& view, const Ref<SceneObject>& parent) {
    const Ref<SceneObject> object = view->Object();
    object->SetParent(parent, Keep::WorldPlace);
    object->StretchOverParent();
    GameObjectExtensions::ScaleOne(object);
    _viewStack.push_back(view);
    view->SetNavigator(Ref<Navigator>(this));
}

// A view that can't be loaded isn't shown: all is as before.
void Navigator::Load(const Ref<View>& view, const std::function<void()>& restore) {
    try {
        view->DoLoad();
    } catch (...) {
        if (Holds(view)) _viewStack.erase(std::find(_viewStack.begin(), _viewStack.end(), view));
        if (view) view->SetNavigator({});
        Hide(view);
        restore();
        throw;
    }
}

// Views whose objects were destroyed on the stack are passed over.
Ref<View> Navigator::Take() {
    while (!_viewStack.empty()) {
        const Ref<View> top = _viewStack.back();
        _viewStack.pop_back();
        if (top) return top;
    }
    return {};
}

void Navigator::Leave(const Ref<View>& view) {
    if (!view) return;
    Detach(view);
    Tell(view, &View::DoDisappear);
    Unload(view);
}

void Navigator::PushView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition) {
    Admit(view);
    const Ref<View> before = Top();
    Tell(before, &View::DoDisappear);
    Place(view, Object());
    view->DoLoadInnerViews();
    Load(view, [before] { Tell(before, &View::DoAppear); });
    // Whoever was left or shown again meanwhile isn't touched when the transition ends.
    const Ref<Navigator> self(this);
    FirstOf({transition, view->GetTransition(), _navigationTransition})
        ->In(before ? before->Object() : Ref<SceneObject>(), view->Object(), [view] { view->Object()->SetActive(true); },
             [self, view, before] {
                 if (!self || !self->Holds(view)) return;
                 if (self->_isVisible) Tell(view, &View::DoAppear);
                 if (self && self->Top() != before) Hide(before);
             });
}

void Navigator::ReplaceView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition) {
    Admit(view);
    const Ref<View> before = Take();
    if (before) {
        FirstOf({_lastOverlayTransition, _overlayTransition})->FadeOutBackground(before->Object()).Subscribe(ForTheProcess);
        Tell(before, &View::DoDisappear);
    }
    _lastOverlayTransition = nullptr;
    Place(view, Object());
    Load(view, [this, before] {
        if (before) _viewStack.push_back(before);
        Tell(before, &View::DoAppear);
    });
    const Ref<Navigator> self(this);
    FirstOf({transition, view->GetTransition(), _navigationTransition})
        ->In(before ? before->Object() : Ref<SceneObject>(), view->Object(), [view] { view->Object()->SetActive(true); },
             [self, view, before] {
                 if (self && self->_isVisible && self->Holds(view)) Tell(view, &View::DoAppear);
                 Hide(before);
                 Unload(before);
             });
}

void Navigator::RestartNavigation(const Ref<View>& view, const std::shared_ptr<ITransition>& transition) {
    Admit(view);
    MakeCurrentViewRoot();
    ReplaceView(view, transition);
}

void Navigator::BackOnLastView() {
    if (navigator) {
        navigator->PopView();
    } else {
        const auto action = _doWhenBackOnEmptyStack;
        action();
    }
}

void Navigator::PopView(const std::shared_ptr<ITransition>& transition) {
    if (_viewStack.empty()) throw std::logic_error("Can't go back when stack is empty");
    if (_viewStack.size() == 1) return BackOnLastView();
    _lastOverlayTransition = nullptr;
    const std::shared_ptr<ITransition> out = FirstOf({transition, Top() ? Top()->GetTransition() : nullptr, _navigationTransition});
    const Ref<View> leaving = Take();
    const Ref<View> next = Top();
    if (!leaving || !next) return;
    _overlayTransition->FadeOutBackground(leaving->Object()).Subscribe(ForTheProcess);
    Tell(leaving, &View::DoDisappear);
    const Ref<Navigator> self(this);
    out->Out(leaving->Object(), next->Object(), [next] { next->Object()->SetActive(true); },
             [self, leaving, next] {
                 Hide(leaving);
                 Detach(leaving);
                 if (self && self->Holds(next)) Tell(next, &View::DoAppear);
                 Unload(leaving);
             });
}

void Navigator::PushOverlayView(const Ref<View>& view) { PushOverlayView(view, std::shared_ptr<IOverlayTransition>()); }
void Navigator::PushOverlayView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition) { PushOverlayView(view, AsOverlay(transition)); }
void Navigator::PushOverlayView(const Ref<View>& view, const std::shared_ptr<IOverlayTransition>& transition) {
    Admit(view);
    const std::shared_ptr<IOverlayTransition> in = FirstOf({transition, view->GetOverlayTransition(), _overlayTransition});
    Tell(Top(), &View::DoShownOverlay);
    Place(view, _overlayParentTransform ? _overlayParentTransform : Object());
    Load(view, [this] { Tell(Top(), &View::DoDismissedOverlay); });
    in->FadeInBackground(view->Object()).Subscribe(ForTheProcess);
    _lastOverlayTransition = in;
    const Ref<Navigator> self(this);
    in->In({}, view->Object(), [view] { view->Object()->SetActive(true); },
           [self, view] {
               if (self && self->Holds(view)) Tell(view, &View::DoAppear);
           });
}

void Navigator::DismissView() { DismissView(std::shared_ptr<IOverlayTransition>()); }
void Navigator::DismissView(const std::shared_ptr<ITransition>& transition) { DismissView(AsOverlay(transition)); }
void Navigator::DismissView(const std::shared_ptr<IOverlayTransition>& transition) {
    if (_viewStack.empty()) throw std::logic_error("Can't go back when stack is empty");
    if (_viewStack.size() == 1) return BackOnLastView();
    const std::shared_ptr<IOverlayTransition> out =
        FirstOf({transition, Top() ? Top()->GetOverlayTransition() : nullptr, _lastOverlayTransition, _overlayTransition});
    _lastOverlayTransition = nullptr;
    const Ref<View> leaving = Take();
    const Ref<View> next = Top();
    if (!leaving) return;
    out->FadeOutBackground(leaving->Object()).Subscribe(ForTheProcess);
    Tell(leaving, &View::DoDisappear);
    out->Out(leaving->Object(), next ? next->Object() : Ref<SceneObject>(), [] {},
             [leaving, next] {
                 Hide(leaving);
                 Detach(leaving);
                 Unload(leaving);
                 Tell(next, &View::DoDismissedOverlay);
             });
}

void Navigator::Dismiss(const Ref<View>& popup, const std::shared_ptr<IOverlayTransition>& transition) {
    if (!Holds(popup)) return;  // already on its way out
    if (Top() == popup) return DismissView(transition);
    if (_viewStack.front() == popup) return;
    _viewStack.erase(std::find(_viewStack.begin(), _viewStack.end(), popup));
    FirstOf({transition, _overlayTransition})->FadeOutBackground(popup->Object()).Subscribe(ForTheProcess);
    Hide(popup);
    Leave(popup);
}

// Everything below the top goes without a transition; with `rootToo` the root as well.
void Navigator::ForEachBelowTop(bool rootToo) {
    const Ref<View> top = Take();
    while (_viewStack.size() > (rootToo ? 0u : 1u)) Leave(Take());
    if (top) _viewStack.push_back(top);
}
void Navigator::PopToRootView(const std::shared_ptr<ITransition>& transition) {
    if (_viewStack.size() <= 1) return;
    ForEachBelowTop(false);
    PopView(transition);
}
void Navigator::MakeCurrentViewRoot() {
    if (_viewStack.size() > 1) ForEachBelowTop(true);
}
void Navigator::Clear() {
    _lastOverlayTransition = nullptr;
    while (!_viewStack.empty()) Leave(Take());
}

void Navigator::DoLoad() { CurrentView()->DoLoad(); }
void Navigator::DoAppear() { CurrentView()->DoAppear(); }
void Navigator::DoDisappear() { CurrentView()->DoDisappear(); }
void Navigator::DoShownOverlay() { CurrentView()->DoShownOverlay(); }
void Navigator::DoDismissedOverlay() { CurrentView()->DoDismissedOverlay(); }
void Navigator::DoLoadInnerViews() { CurrentView()->DoLoadInnerViews(); }
void Navigator::DoUnload() {
    const Ref<View> top = Take();
    Hide(top);
    Unload(top);
    navigator = {};
    for (const Ref<SceneObject>& child : Object()->Children()) child->SetParent({}, Keep::WorldPlace);
    Object()->Destroy();
}
void Navigator::DoOnLoad(Action action) { CurrentView()->DoOnLoad(std::move(action)); }
void Navigator::DoOnUnLoad(Action action) { CurrentView()->DoOnUnLoad(std::move(action)); }
void Navigator::DoOnAppear(Action action) { CurrentView()->DoOnAppear(std::move(action)); }
void Navigator::DoOnDisappear(Action action) { CurrentView()->DoOnDisappear(std::move(action)); }
void Navigator::DoOnDismissOverlay(Action action) { CurrentView()->DoOnDismissOverlay(std::move(action)); }
void Navigator::DoOnShowOverlay(Action action) { CurrentView()->DoOnShowOverlay(std::move(action)); }
void Navigator::ClearDoOnLoad() { CurrentView()->ClearDoOnLoad(); }
void Navigator::ClearDoOnUnLoad() { CurrentView()->ClearDoOnUnLoad(); }
void Navigator::ClearDoOnAppear() { CurrentView()->ClearDoOnAppear(); }
void Navigator::ClearDoOnDisappear() { CurrentView()->ClearDoOnDisappear(); }
void Navigator::ClearDoOnDismissOverlay() { CurrentView()->ClearDoOnDismissOverlay(); }
void Navigator::ClearDoOnShowOverlay() { CurrentView()->ClearDoOnShowOverlay(); }
void Navigator::ClearAllLifecycleSideEffect() { CurrentView()->ClearAllLifecycleSideEffect(); }

}  // namespace Vandrel::Shell
