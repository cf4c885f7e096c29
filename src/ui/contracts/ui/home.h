#pragma once

#include "engine/scene.h"

namespace Vandrel::Ui {

// The home screen: tabs over a row of buttons, the board being one of them, and what lies over the board. Tabs are known
// by the names of their views: "CartridgeView" is the board.
class IHomeTabBar {
public:
    virtual ~IHomeTabBar() = default;
    // Also to a tab that is closed to the player's taps yet: it stays open from then on. Stays here if there is none.
    virtual void NavigateTo(const std::string& elementName) = 0;
    virtual void OpenTab(const std::string& elementName) = 0;  // before its level: the player has something in there
    virtual bool IsOpen(const std::string& elementName) const = 0;
    // News on a tab's corner: a number, "!" or a word. Empty takes it away.
    virtual void ShowBadge(const std::string& elementName, const std::string& text) = 0;
    virtual void ShowBottomBar() = 0;
    virtual void HideBottomBar() = 0;
    virtual void ShowHud() = 0;
    virtual void HideHud() = 0;
    virtual void ShowBanner() = 0;
    virtual void NavigateToTempleTrial() = 0;
};
// The one in the scene; absent before there is a home.
inline Ref<IHomeTabBar> HomeTabBarInScene() { return FindInScene<IHomeTabBar>(true); }

}  // namespace Vandrel::Ui
