#pragma once

#include "home/home_tab.h"
#include "home/open_tabs.h"
#include "shell/view.h"
#include "ui/home.h"

namespace Vandrel::Ads {
class IAdsProvider;
}

namespace Vandrel::Ui {

class HomeTabBar final : public Shell::UnityView, public IHomeTabBar {
public:
    void Provide(std::shared_ptr<OpenTabs> openTabs, std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<Ads::IAdsProvider> ads) {
        _openTabs = std::move(openTabs);
        _settings = std::move(settings);
        _ads = std::move(ads);
    }

    void NavigateTo(const std::string& elementName) override;
    void OpenTab(const std::string& elementName) override;
    bool IsOpen(const std::string& elementName) const override;
    void ShowBadge(const std::string& elementName, const std::string& text) override;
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
        std::string badge;
    };
    int GetElementIndex(const std::string& viewName) const;  // -1: none
    void NavigateToIndex(int index);
    void Tapped(int index);
    void Highlight();
    void Arrange();
    void OpenTempleTrial();
    void BringBanner();  // back, after whatever needed its place

    Ref<SceneObject> _boardContainer = Field("boardContainer", &_boardContainer);
    Ref<SceneObject> _viewContainer = Field("viewContainer", &_viewContainer);
    Ref<SceneObject> _tabBar = Field("tabBar", &_tabBar);
    Ref<SceneObject> _mainHud = Field("mainHud", &_mainHud);
    std::vector<Ref<HomeTab>> _buttons = Field("tabs", &_buttons);

    std::shared_ptr<OpenTabs> _openTabs;
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<Ads::IAdsProvider> _ads;
    std::vector<Tab> _tabs;
    Ref<Shell::UnityView> _templeTrial;  // while it is open
    int _home = 0, _current = 0;
    bool _isThere = false;  // in front, not under another screen
    bool _hasBanner = false;
    bool _transitioning = false;
    int _next = -1;                             // chosen while the screens slid; -1: none
    bool _barShown = false, _hudShown = false;  // on the board, which may still be at work behind another tab
};

}  // namespace Vandrel::Ui
