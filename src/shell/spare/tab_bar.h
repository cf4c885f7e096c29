#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "shell/navigator.h"

namespace Vandrel::Shell {

class TabBarButton : public Component {
public:
    void Activate() { _animator->SetBool("Active", true); }
    void Deactivate() { _animator->SetBool("Active", false); }
    Observable<Unit> OnClick() const { return _dockNavButton->Clicked(); }
    Ref<SceneObject> Badge() const { return _badge; }
    Ref<Text> BadgeText() const { return _badgeText; }

private:
    Ref<SceneObject> _badge = Field("badge", &_badge, nullptr);
    Ref<Text> _badgeText = Field("badgeText", &_badgeText, nullptr);
    Ref<Button> _dockNavButton = Field("button", &_dockNavButton);
    Ref<Animator> _animator = Field("animator", &_animator);
};

// Tabs, each with a navigator of its own that keeps its stack while hidden, and a row of buttons.
class TabBar : public UnityView {
public:
    void NavigateToIndex(int index);
    Ref<Shell::Navigator> GetNavigatorFromTab(int index) const;

protected:
    void DidLoad() override;
    void DidAppear() override;
    void DidShowOverlay() override;
    void DidDismissOverlay() override;
    void WillDisappear() override;
    void DidUnload() override;

private:
    void Choose(const Ref<TabBarButton>& button);
    void Finish();

    Ref<SceneObject> _viewContainer = Field("viewContainer", &_viewContainer);
    Ref<SceneObject> _tabBarButtonsContainer = Field("tabBarButtonsContainer", &_tabBarButtonsContainer);
    int _defaultTab = Field("defaultTab", &_defaultTab, 0);
    std::vector<TemplateRef> _tabViews = Field("tabViews", &_tabViews);
    std::vector<TemplateRef> _tabBarButtonsPrefabs = Field("tabBarButtons", &_tabBarButtonsPrefabs);

    std::vector<Ref<Shell::Navigator>> _innerNavigators;
    std::vector<Ref<TabBarButton>> _tabBarButtons;
    Ref<Shell::Navigator> _current, _leaving;
    Ref<TabBarButton> _currentButton;
    int _change = 0;  // numbers the changes of tab, so that a fade that was overtaken ends nothing
};

}  // namespace Vandrel::Shell
