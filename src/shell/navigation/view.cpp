/*
 * Carries a view through its life and passes its wishes on to its navigator. The Do methods are
 * the steps of that life: each calls the view's own method, then the actions registered for that
 * moment, then the same step on the inner views, so a parent always comes before its children.
 * Going back and dismissing do nothing without a navigator, while pushing, replacing and
 * restarting need one to be set.
 */
#include "shell/view.h"

#include "shell/navigator.h"
#include "shell/transitions.h"

namespace Vandrel::Shell {

void View::EndLeaving() {
    // Acts only when this very view is on its way out; transitions of other views are not cut
    // short.
    if (navigator && navigator->IsLeaving(Object())) navigator->EndTransitions();
}

void View::DoOnLoad(Action action) { Registered().load.push_back(std::move(action)); }
void View::DoOnUnLoad(Action action) { Registered().unload.push_back(std::move(action)); }
void View::DoOnAppear(Action action) { Registered().appear.push_back(std::move(action)); }
void View::DoOnDisappear(Action action) { Registered().disappear.push_back(std::move(action)); }
void View::DoOnDismissOverlay(Action action) { Registered().dismissOverlay.push_back(std::move(action)); }
void View::DoOnShowOverlay(Action action) { Registered().showOverlay.push_back(std::move(action)); }
void View::ClearDoOnLoad() { Registered().load.clear(); }
void View::ClearDoOnUnLoad() { Registered().unload.clear(); }
void View::ClearDoOnAppear() { Registered().appear.clear(); }
void View::ClearDoOnDisappear() { Registered().disappear.clear(); }
void View::ClearDoOnDismissOverlay() { Registered().dismissOverlay.clear(); }
void View::ClearDoOnShowOverlay() { Registered().showOverlay.clear(); }
void View::ClearAllLifecycleSideEffect() { Registered() = {}; }

namespace {
// What a hook adds or clears meanwhile counts from the next time on.
void Run(std::vector<View::Action> actions, View* view) {
    // Each action is handed this reference rather than the bare pointer.
    const Ref<View> self(view);
    for (const View::Action& action : actions) action(self);
}
template <class F>
void Each(std::vector<Ref<UnityView>> views, F f) {
    // Inner views may have been destroyed since they were listed, and leave empty references
    // behind. The list is a copy, so a step may change InnerViews while it is walked.
    for (const Ref<UnityView>& view : views)
        if (view) f(view);
}
}  // namespace

void UnityView::DoLoad() {
    DidLoad();
    Run(_sideEffects.load, this);
    Each(InnerViews, [this](const Ref<UnityView>& inner) {
        inner->DoLoad();
        // Handed over only after the inner view's DoLoad, so its DidLoad and load actions cannot
        // yet count on this navigator.
        inner->SetNavigator(navigator);
    });
}
void UnityView::DoAppear() {
    DidAppear();
    Run(_sideEffects.appear, this);
    Each(InnerViews, [](const Ref<UnityView>& inner) { inner->DoAppear(); });
}
void UnityView::DoDisappear() {
    // Cleared before WillDisappear and the actions, so both find what belonged to this appearance
    // already gone.
    _appearance.Clear();
    WillDisappear();
    Run(_sideEffects.disappear, this);
    Each(InnerViews, [](const Ref<UnityView>& inner) { inner->DoDisappear(); });
}
void UnityView::DoShownOverlay() {
    DidShowOverlay();
    Run(_sideEffects.showOverlay, this);
    Each(InnerViews, [](const Ref<UnityView>& inner) { inner->DoShownOverlay(); });
}
void UnityView::DoDismissedOverlay() {
    DidDismissOverlay();
    Run(_sideEffects.dismissOverlay, this);
    Each(InnerViews, [](const Ref<UnityView>& inner) { inner->DoDismissedOverlay(); });
}
void UnityView::DoUnload() {
    // Let go first: a GoBack or DismissOverlay called from DidUnload or an unload action then does
    // nothing.
    navigator = {};
    DidUnload();
    Run(_sideEffects.unload, this);
    Each(InnerViews, [](const Ref<UnityView>& inner) { inner->DoUnload(); });
}
void UnityView::DoLoadInnerViews() {
    InnerViews = Object()->AllInChildren<UnityView>(true);
    // The search finds this view too. Left in the list, it would make DoLoad and the other steps
    // call themselves without end.
    std::erase_if(InnerViews, [this](const Ref<UnityView>& view) { return view.Peek() == this; });
}

void UnityView::GoBack(const std::shared_ptr<ITransition>& transition) {
    // PopView is not told which view to pop, so a second tap during the way out could take the
    // next view as well.
    if (navigator && !navigator->IsLeaving(Object())) navigator->PopView(transition);
}
void UnityView::NavigateToRoot(const std::shared_ptr<ITransition>& transition) {
    if (navigator && !navigator->IsLeaving(Object())) navigator->PopToRootView(transition);
}
// The typed null picks the overload for overlay transitions; a bare nullptr would fit both.
void UnityView::DismissOverlay() { DismissOverlay(std::shared_ptr<IOverlayTransition>()); }
void UnityView::DismissOverlay(const std::shared_ptr<ITransition>& transition) {
    // Null stays null and is not wrapped, as the adapter calls its inner transition without a
    // test.
    DismissOverlay(transition ? std::make_shared<OverlayTransitionAdapter>(transition) : std::shared_ptr<IOverlayTransition>());
}
void UnityView::DismissOverlay(const std::shared_ptr<IOverlayTransition>& transition) {
    const Ref<View> self(this);
    // Dismissing may destroy this view, so the reference taken beforehand is tested before
    // _sideEffects is touched. The actions run only if the navigator did dismiss it.
    if (navigator && navigator->Dismiss(self, transition) && self) Run(_sideEffects.dismissOverlay, this);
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
    // Here the navigator comes before DidLoad, unlike in DoLoad. Only DidLoad is called, so load
    // actions that the factory registered do not run. The factory must return a view.
    inner->SetNavigator(navigator);
    inner->DidLoad();
    InnerViews.push_back(inner);
    return inner;
}
void UnityView::ClearRemovedInnerViews() {
    std::erase_if(InnerViews, [](const Ref<UnityView>& view) { return !view; });
}

}  // namespace Vandrel::Shell
