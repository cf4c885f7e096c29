#pragma once

#include "home/home_tab.h"
#include "shell/view.h"
#include "ui/home.h"

namespace Vandrel::Ui {

class HomeTabBar final : public Shell::UnityView, public IHomeTabBar {
public:
    void NavigateTo(const std::string& elementName) override;
    void ShowBottomBar() override;
    void HideBottomBar() override;
    void ShowHud() override;
    void HideHud() override;
    void ShowBanner() override;
    void NavigateToTempleTrial() override;

protected:
    void DidLoad() override;
    void DidAppear() override;
    void DidShowOverlay() override;
    void DidDismissOverlay() override;
    void WillDisappear() override;
    void DidUnload() override;

private:
    struct Tab {
        Ref<HomeTab> button;
        Ref<Shell::Navigator> screen;  // with a stack of its own
    };
    int GetElementIndex(const std::string& viewName) const;  // -1: none
    void NavigateToIndex(int index);
    void Highlight();
    void Arrange();

    Ref<SceneObject> _boardContainer = Field("boardContainer", &_boardContainer);
    Ref<SceneObject> _viewContainer = Field("viewContainer", &_viewContainer);
    Ref<SceneObject> _tabBar = Field("tabBar", &_tabBar);
    Ref<SceneObject> _mainHud = Field("mainHud", &_mainHud);
    std::vector<Ref<HomeTab>> _buttons = Field("tabs", &_buttons);

    std::vector<Tab> _tabs;
    int _home = 0, _current = 0;
    bool _transitioning = false;
    bool _barShown = true, _hudShown = true;  // on the board, which may still be at work behind another tab
};

}  // namespace Vandrel::Ui
