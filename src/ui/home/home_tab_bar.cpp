#include "home/home_tab_bar.h"

#include "ads/ads_provider.h"
#include "analytics/event_catalogue.h"
#include "engine/graphics.h"
#include "shell/event_bus.h"
#include "shell/navigator.h"
#include "shell/transitions.h"
#include "shell/view_providers.h"
#include "streams/lifetime.h"
#include "ui/events.h"

namespace Vandrel::Ui {
namespace {

constexpr const char* home = "CartridgeView";
constexpr const char* shop = "ShopView";
constexpr const char* wheels = "RoulettesInventoryWidgetForTabBar";
constexpr float TRANSITION_TIME = 0.25f;
constexpr TimeSpan tapSilence = TimeSpan::FromSeconds(1);  // of the same tab

std::shared_ptr<Shell::ITransition> Slide(bool right) {
    if (right) return std::make_shared<Shell::TransitionFromRight>(TRANSITION_TIME);
    return std::make_shared<Shell::TransitionFromLeft>(TRANSITION_TIME);
}

}  // namespace

void HomeTabBar::DidLoad() {
    for (const Ref<HomeTab>& button : _buttons) {
        const bool isThere = button->IsThere();
        button->Object()->SetActive(isThere);
        if (!isThere) continue;
        const bool isHome = button->ViewName() == home;
        const Ref<Shell::View> root = Shell::MakeView<Shell::View>(button->ViewName(), "screens");
        root->DoOnUnLoad([](const Ref<Shell::View>& view) { view->Object()->Destroy(); });
        _tabs.push_back({button, Shell::Navigator::WithRootView(root).ParentTransform(isHome ? _boardContainer : _viewContainer).Build()});
        _tabs.back().screen->SetNavigator(navigator);
        if (!isHome) _tabs.back().screen->Object()->Add<Mask>();  // its scenery reaches beyond it, and would hide the board while both slide
    }
    _home = _current = GetElementIndex(home);
    _tabs[std::size_t(_home)].screen->Object()->SetActive(true);
    for (const Tab& tab : _tabs) tab.screen->DoLoad();
    Highlight();
    Object()->GetOrAdd<BackBehaviour>()->CloseWhenBackButton([this] {
        if (_current == _home) return false;
        NavigateToIndex(_home);
        return true;
    });
}

void HomeTabBar::DidAppear() {
    for (int i = 0; i < int(_tabs.size()); ++i)
        _tabs[std::size_t(i)].button->OnClick().ThrottleFirst(tapSilence).Subscribe(Appearance(), [this, i] {
            if (_tabs[std::size_t(i)].button->ViewName() == wheels)
                EventsProvider::NotifyEvent()->Execute(Analytics::NavigationEventsProvider::ViewRoulettesFrom("tab_bar"));
            if (i != _home) ServiceProvider::AdsProvider()->Hide(Ads::AdsSpaceId::DashboardBanner);
            NavigateToIndex(i);
        });
    ServiceProvider::QlvEventBus()->Receive<EventsTempleTrialButtonTapped>().Subscribe(Appearance(), [this] { NavigateToTempleTrial(); });
    _tabs[std::size_t(_current)].screen->DoAppear();
    Highlight();
}

int HomeTabBar::GetElementIndex(const std::string& viewName) const {
    for (std::size_t i = 0; i < _tabs.size(); ++i)
        if (_tabs[i].button->ViewName() == viewName) return int(i);
    return -1;
}

void HomeTabBar::NavigateTo(const std::string& elementName) { NavigateToIndex(GetElementIndex(elementName)); }

void HomeTabBar::NavigateToIndex(int index) {
    if (_transitioning || index < 0 || index == _current) return;
    const bool forwards = index > _current;
    const Ref<Shell::Navigator> from = _tabs[std::size_t(_current)].screen, to = _tabs[std::size_t(index)].screen;
    _transitioning = true;
    _current = index;
    Highlight();
    Arrange();
    Slide(!forwards)->Out(
        from->Object(), to->Object(), [] {}, [] {});
    const Ref<HomeTabBar> self(this);
    Slide(forwards)->In(
        from->Object(), to->Object(),
        [from, to] {
            to->Object()->SetActive(true);
            from->DoDisappear();
        },
        [self, from, to] {
            if (!self) return;
            from->Object()->SetActive(false);
            self->_transitioning = false;
            to->DoAppear();
        });
}

void HomeTabBar::Highlight() {
    for (int i = 0; i < int(_tabs.size()); ++i) _tabs[std::size_t(i)].button->Show(i == _current);
}

void HomeTabBar::Arrange() {
    const bool onBoard = _current == _home;
    _tabBar->SetActive(_barShown || !onBoard);
    _mainHud->SetActive(_hudShown && onBoard);
}

void HomeTabBar::ShowBottomBar() {
    _barShown = true;
    Arrange();
    Highlight();
}
void HomeTabBar::HideBottomBar() {
    _barShown = false;
    Arrange();
}
void HomeTabBar::ShowHud() {
    _hudShown = true;
    Arrange();
}
void HomeTabBar::HideHud() {
    _hudShown = false;
    Arrange();
}

void HomeTabBar::ShowBanner() {
    if (_tabs[std::size_t(_current)].button->ViewName() == shop) return;
    ServiceProvider::AdsProvider()->Show(Ads::AdsSpaceId::DashboardBanner, "home").OrLog().Subscribe(*this);
}

void HomeTabBar::NavigateToTempleTrial() {
    const char* templeTrial = "TempleTrialWrapperView";
    if (Shell::ViewSettingsProvider::GetViewPrefab(templeTrial)) navigator->PushView(Shell::MakeView<Shell::View>(templeTrial, "screens"));
}

void HomeTabBar::DidShowOverlay() { _tabs[std::size_t(_current)].screen->DoShownOverlay(); }
void HomeTabBar::DidDismissOverlay() { _tabs[std::size_t(_current)].screen->DoDismissedOverlay(); }
void HomeTabBar::WillDisappear() { _tabs[std::size_t(_current)].screen->DoDisappear(); }
void HomeTabBar::DidUnload() {
    for (const Tab& tab : _tabs) tab.screen->DoUnload();
    _tabs.clear();
}

}  // namespace Vandrel::Ui
