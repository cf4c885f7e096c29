#pragma once

#include "engine/component.h"
#include "engine/scene.h"
#include "streams/subject.h"

namespace Vandrel::Shell {

class Navigator;
class ITransition;
class IOverlayTransition;

// What a stack navigator tells its views.
class View : public Component {
public:
    virtual void DoLoad() = 0;
    virtual void DoAppear() = 0;
    virtual void DoDisappear() = 0;
    virtual void DoShownOverlay() = 0;
    virtual void DoDismissedOverlay() = 0;
    virtual void DoUnload() = 0;
    virtual void DoLoadInnerViews() = 0;

    virtual std::shared_ptr<ITransition> GetTransition() { return nullptr; }
    virtual std::shared_ptr<IOverlayTransition> GetOverlayTransition() { return nullptr; }

    void SetNavigator(const Ref<Navigator>& theNavigator) { navigator = theNavigator; }
    bool HasNavigator() const { return navigator.Present(); }
    void EndLeaving();  // if it is on its way out, it has left when this returns

    // What others do when it happens, after the view's own hooks. A navigator has them done by its view on top.
    using Action = std::function<void(Ref<View>)>;
    void DoOnLoad(Action action);
    void DoOnUnLoad(Action action);
    void DoOnAppear(Action action);
    void DoOnDisappear(Action action);
    void DoOnDismissOverlay(Action action);
    void DoOnShowOverlay(Action action);
    void ClearDoOnLoad();
    void ClearDoOnUnLoad();
    void ClearDoOnAppear();
    void ClearDoOnDisappear();
    void ClearDoOnDismissOverlay();
    void ClearDoOnShowOverlay();
    void ClearAllLifecycleSideEffect();

protected:
    struct SideEffects {
        std::vector<Action> load, unload, appear, disappear, dismissOverlay, showOverlay;
    };
    Ref<Navigator> navigator;
    SideEffects _sideEffects;

private:
    friend class Navigator;
    virtual SideEffects& Registered() { return _sideEffects; }
};

// The base of every screen, popup and widget that a navigator shows. Subclasses override the hooks they need.
class UnityView : public View {
public:
    void DoLoad() override;
    void DoAppear() override;
    void DoDisappear() override;
    void DoShownOverlay() override;
    void DoDismissedOverlay() override;
    void DoUnload() override;
    void DoLoadInnerViews() override;

    Ref<Shell::Navigator> Navigator() const { return navigator; }

    // Going back and dismissing count once: a view on its way out ignores them.
    void GoBack(const std::shared_ptr<ITransition>& transition = nullptr);
    void NavigateToRoot(const std::shared_ptr<ITransition>& transition = nullptr);
    void DismissOverlay();
    void DismissOverlay(const std::shared_ptr<ITransition>& transition);
    void DismissOverlay(const std::shared_ptr<IOverlayTransition>& transition);
    void MakeMeRoot();
    void PushView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition = nullptr);
    void PushOverlayView(const Ref<View>& view);
    void PushOverlayView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition);
    void PushOverlayView(const Ref<View>& view, const std::shared_ptr<IOverlayTransition>& transition);
    void RestartNavigation(const Ref<View>& view, const std::shared_ptr<ITransition>& transition = nullptr);
    void ReplaceView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition = nullptr);

    Ref<UnityView> InstantiateInnerView(const std::function<Ref<UnityView>()>& factory);
    void ClearRemovedInnerViews();

    // What subscriptions hang on that live exactly while the view is shown: Subscribe(view->Appearance(), …). They end
    // at the next DoDisappear, before WillDisappear.
    Disposer& Appearance() { return _appearance; }

protected:
    virtual void DidShowOverlay() {}
    virtual void DidDismissOverlay() {}
    virtual void DidLoad() {}
    virtual void DidAppear() {}
    virtual void WillDisappear() {}
    virtual void DidUnload() {}

    std::vector<Ref<UnityView>> InnerViews;

private:
    Disposer _appearance;
};

}  // namespace Vandrel::Shell
