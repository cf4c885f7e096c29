#include "shell/view.h"

#include "shell/navigator.h"
#include "shell/transitions.h"

namespace Vandrel::Shell {

void View::EndLeaving() {
    if (navigator && navigator->IsLeaving(Object())) navigator->EndTransitions();
}

struct UnityView::Hooks {
    std::vector<Action> load, unload, dismissOverlay, showOverlay, appear, disappear;
    Disposer appearance;
};

UnityView::UnityView() : _hooks(std::make_unique<Hooks>()) {}
UnityView::~UnityView() = default;

namespace {
// What a hook adds or clears meanwhile counts from the next time on.
void Run(std::vector<UnityView::Action> actions, View* view) {
    const Ref<View> self(view);
    for (const UnityView::Action& action : actions) action(self);
}
template <class F>
void Each(std::vector<Ref<UnityView>> views, F f) {
    for (const Ref<UnityView>& view : views)
        if (view) f(view);
}
}  // namespace

void UnityView::DoLoad() {
    DidLoad();
    Run(_hooks->load, this);
    Each(InnerViews, [this](const Ref<UnityView>& inner) {
        inner->DoLoad();
        inner->SetNavigator(navigator);
    });
}
void UnityView::DoAppear() {
    DidAppear();
    Run(_hooks->appear, this);
    Each(InnerViews, [](const Ref<UnityView>& inner) { inner->DoAppear(); });
}
void UnityView::DoDisappear() {
    _hooks->appearance.Clear();
    WillDisappear();
    Run(_hooks->disappear, this);
    Each(InnerViews, [](const Ref<UnityView>& inner) { inner->DoDisappear(); });
}
void UnityView::DoShownOverlay() {
    DidShowOverlay();
    Run(_hooks->showOverlay, this);
    Each(InnerViews, [](const Ref<UnityView>& inner) { inner->DoShownOverlay(); });
}
void UnityView::DoDismissedOverlay() {
    DidDismissOverlay();
    Run(_hooks->dismissOverlay, this);
    Each(InnerViews, [](const Ref<UnityView>& inner) { inner->DoDismissedOverlay(); });
}
void UnityView::DoUnload() {
    navigator = {};
    DidUnload();
    Run(_hooks->unload, this);
    Each(InnerViews, [](const Ref<UnityView>& inner) { inner->DoUnload(); });
}
void UnityView::DoLoadInnerViews() {
    InnerViews = Object()->AllInChildren<UnityView>(true);
    std::erase_if(InnerViews, [this](const Ref<UnityView>& view) { return view.Peek() == this; });
}

void UnityView::DoOnLoad(Action action) { _hooks->load.push_back(std::move(action)); }
void UnityView::DoOnUnLoad(Action action) { _hooks->unload.push_back(std::move(action)); }
void UnityView::DoOnAppear(Action action) { _hooks->appear.push_back(std::move(action)); }
void UnityView::DoOnDisappear(Action action) { _hooks->disappear.push_back(std::move(action)); }
void UnityView::DoOnDismissOverlay(Action action) { _hooks->dismissOverlay.push_back(std::move(action)); }
void UnityView::DoOnShowOverlay(Action action) { _hooks->showOverlay.push_back(std::move(action)); }
void UnityView::ClearDoOnLoad() { _hooks->load.clear(); }
void UnityView::ClearDoOnUnLoad() { _hooks->unload.clear(); }
void UnityView::ClearDoOnAppear() { _hooks->appear.clear(); }
void UnityView::ClearDoOnDisappear() { _hooks->disappear.clear(); }
void UnityView::ClearDoOnDismissOverlay() { _hooks->dismissOverlay.clear(); }
void UnityView::ClearDoOnShowOverlay() { _hooks->showOverlay.clear(); }
void UnityView::ClearAllLifecycleSideEffect() {
    ClearDoOnLoad();
    ClearDoOnAppear();
    ClearDoOnUnLoad();
    ClearDoOnDisappear();
    ClearDoOnShowOverlay();
    ClearDoOnDismissOverlay();
}

void UnityView::GoBack(const std::shared_ptr<ITransition>& transition) {
    if (navigator && !navigator->IsLeaving(Object())) navigator->PopView(transition);
}
void UnityView::NavigateToRoot(const std::shared_ptr<ITransition>& transition) {
    if (navigator && !navigator->IsLeaving(Object())) navigator->PopToRootView(transition);
}
void UnityView::DismissOverlay() { DismissOverlay(std::shared_ptr<IOverlayTransition>()); }
void UnityView::DismissOverlay(const std::shared_ptr<ITransition>& transition) {
    DismissOverlay(transition ? std::make_shared<OverlayTransitionAdapter>(transition) : std::shared_ptr<IOverlayTransition>());
}
void UnityView::DismissOverlay(const std::shared_ptr<IOverlayTransition>& transition) {
    const Ref<View> self(this);
    if (navigator && navigator->Dismiss(self, transition) && self) Run(_hooks->dismissOverlay, this);
}
void UnityView::MakeMeRoot() { navigator->MakeCurrentViewRoot(); }
void UnityView::PushView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition) { navigator->PushView(view, transition); }
void UnityView::PushOverlayView(const Ref<View>& view) { navigator->PushOverlayView(view); }
void UnityView::PushOverlayView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition) {
    navigator->PushOverlayView(view, transition);
}
void UnityView::PushOverlayView(const Ref<View>& view, const std::shared_ptr<IOverlayTransition>& transition) {
    navigator->PushOverlayView(view, transition);
}
void UnityView::RestartNavigation(const Ref<View>& view, const std::shared_ptr<ITransition>& transition) {
    navigator->RestartNavigation(view, transition);
}
void UnityView::ReplaceView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition) { navigator->ReplaceView(view, transition); }

Ref<UnityView> UnityView::InstantiateInnerView(const std::function<Ref<UnityView>()>& factory) {
    const Ref<UnityView> inner = factory();
    inner->SetNavigator(navigator);
    inner->DidLoad();
    InnerViews.push_back(inner);
    return inner;
}
void UnityView::ClearRemovedInnerViews() {
    std::erase_if(InnerViews, [](const Ref<UnityView>& view) { return !view; });
}
Disposer& UnityView::Appearance() { return _hooks->appearance; }

}  // namespace Vandrel::Shell
