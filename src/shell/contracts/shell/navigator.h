#pragma once

#include "shell/transition.h"
#include "shell/view.h"

namespace Vandrel::Shell {

// Views that are to stand on one another, the lowest first.
struct NavigatorStack {
    std::vector<Ref<View>> Views;
};

// A stack of views, itself a view: tabs hold navigators of their own. The stack changes at once; what a transition
// finishes (appearing, unloading) follows when it ends, or when the next change begins: views hear of changes one after
// the other, however fast somebody taps.
class Navigator : public View {
public:
    Navigator();
    ~Navigator() override;

    class Builder {
    public:
        Builder& RootView(const Ref<View>& rootView);
        Builder& OverlayParentTransform(const Ref<SceneObject>& overlayParentTransform);
        Builder& Name(const std::string& name);
        Builder& DefaultOverlayTransition(const std::shared_ptr<ITransition>& transition);
        Builder& DefaultOverlayTransition(const std::shared_ptr<IOverlayTransition>& transition);
        Builder& DefaultNavigationTransition(const std::shared_ptr<ITransition>& transition);
        Builder& ParentTransform(const Ref<SceneObject>& transform);
        Builder& Animated(bool animated);
        Builder& DoWhenBackOnEmptyStack(std::function<void()> action);
        Builder& Canvas(const Ref<SceneObject>& canvas);
        Ref<Navigator> Build();

    private:
        friend class Navigator;
        Ref<View> _rootView;
        std::string _name;
        std::shared_ptr<ITransition> _defaultNavigationTransition;
        std::shared_ptr<IOverlayTransition> _defaultOverlayTransition;
        std::shared_ptr<ITransition> _defaultOverlayTransitionLegacy;
        Ref<SceneObject> _parentTransform, _overlayParentTransform, _canvas;
        bool _animated = true;
        std::function<void()> _doWhenBackOnEmptyStack;
    };
    static Builder WithRootView(const Ref<View>& rootView);

    void StartNavigation();
    void PushView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition = nullptr);
    void ReplaceView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition = nullptr);
    void RestartNavigation(const Ref<View>& view, const std::shared_ptr<ITransition>& transition = nullptr);
    void PopView(const std::shared_ptr<ITransition>& transition = nullptr);
    void PopToRootView(const std::shared_ptr<ITransition>& transition = nullptr);
    void MakeCurrentViewRoot();
    void Clear();
    void PushOverlayView(const Ref<View>& view);
    void PushOverlayView(const Ref<View>& view, const std::shared_ptr<ITransition>& transition);
    void PushOverlayView(const Ref<View>& view, const std::shared_ptr<IOverlayTransition>& transition);
    void DismissView();
    void DismissView(const std::shared_ptr<ITransition>& transition);
    void DismissView(const std::shared_ptr<IOverlayTransition>& transition);
    // Takes away a popup, or the one around this view, wherever it lies; what is above it stays. On top it leaves with
    // the transition. False if it is already on its way out.
    bool Dismiss(const Ref<View>& popup, const std::shared_ptr<IOverlayTransition>& transition = nullptr);
    void SetStack(const NavigatorStack& stack);  // in place of all there is

    bool IsLeaving(const Ref<SceneObject>& object) const;  // it, or the view around it
    void EndTransitions();                                 // those under way are over when this returns
    void DoWhenBackOnEmptyStack(std::function<void()> action);

    Ref<Navigator> Parent() const { return navigator; }
    Ref<View> CurrentView() const;  // throws on an empty stack
    bool IsVisible() const;
    void SetVisible(bool visible);

    void DoLoad() override;
    void DoAppear() override;
    void DoDisappear() override;
    void DoShownOverlay() override;
    void DoDismissedOverlay() override;
    void DoUnload() override;
    void DoLoadInnerViews() override;

private:
    struct Entry {
        Ref<View> view;
        std::shared_ptr<IOverlayTransition> overlay;  // of a popup: how it came, and who dims what lies behind it
        bool appeared = false;                        // and has not been told to disappear since
    };
    using Step = std::function<void()>;

    SideEffects& Registered() override;
    static Ref<Navigator> Create(const Builder& builder);
    void Begin();
    Step Ending(Step end);
    Ref<View> Top() const;  // absent on an empty stack
    Entry* Find(const Ref<View>& view);
    bool UnderAScreen(const Ref<View>& view) const;
    void Admit(const Ref<View>& view) const;
    void Place(const Ref<View>& view, const Ref<SceneObject>& parent, const std::shared_ptr<IOverlayTransition>& overlay);
    void Load(const Ref<View>& view, const Step& restore);
    void Appear(const Ref<View>& view);
    void AppearInSight();
    void DisappearInSight(std::size_t from);
    void Disappear(Entry& entry);
    void Cover();
    void Uncover();
    void Remove(std::size_t index);
    void RemoveBelowTop(std::size_t from);
    bool BackOnLastView();
    void GoBack(const std::function<void(Ref<SceneObject> leaving, Ref<SceneObject> next, Step onStart, Step onComplete)>& out);

    std::vector<Entry> _viewStack;  // the top is last
    std::vector<Ref<View>> _leaving;
    std::vector<std::shared_ptr<Step>> _endings;  // of the transitions under way
    Step _doWhenBackOnEmptyStack;
    std::shared_ptr<ITransition> _navigationTransition;
    std::shared_ptr<IOverlayTransition> _overlayTransition, _lastOverlayTransition;
    Ref<SceneObject> _overlayParentTransform;
    bool _isVisible = true;
};

}  // namespace Vandrel::Shell
