#include "home/home_tab_bar.h"

#include "ads/ads_provider.h"
#include "ads/banner.h"
#include "backend/game_settings.h"
#include "engine/back_behaviour.h"
#include "engine/graphics.h"
#include "modes/switches.h"
#include "shell/messages.h"
#include "shell/navigator.h"
#include "shell/transitions.h"
#include "shell/view_providers.h"
#include "streams/lifetime.h"
#include "texts/translator.h"
#include "ui/events.h"

namespace Vandrel::Ui {
namespace {

constexpr const char* home = "CartridgeView";
constexpr const char* shop = "ShopView";
constexpr float TRANSITION_TIME = 0.25f;

std::shared_ptr<Shell::ITransition> Slide(bool right) {
    if (right) return std::make_shared<Shell::TransitionFromRight>(TRANSITION_TIME);
    return std::make_shared<Shell::TransitionFromLeft>(TRANSITION_TIME);
}

}  // namespace

void HomeTabBar::DidLoad() {
    for (const Ref<HomeTab>& button : _buttons) {
        const bool isThere = button->IsThere(*_settings);
        button->Object()->SetActive(isThere);
        if (!isThere) continue;
        const bool isHome = button->ViewName() == home;
        const Ref<Shell::UnityView> root = Shell::MakeView<Shell::UnityView>(button->ViewName(), "screens");
        root->DoOnUnLoad([](const Ref<Shell::View>& view) { view->Object()->Destroy(); });
        _tabs.push_back({button, Shell::Navigator::WithRootView(root).ParentTransform(isHome ? _boardContainer : _viewContainer).Build()});
        _tabs.back().screen->SetNavigator(navigator);
        if (!isHome) _tabs.back().screen->Object()->Add<Mask>();  // its scenery reaches beyond it, and would hide the board while both slide
    }
    _home = _current = GetElementIndex(home);
    _tabs[std::size_t(_home)].screen->Object()->SetActive(true);
    for (const Tab& tab : _tabs) tab.screen->DoLoad();
    Arrange();
    Highlight();
    MessageBroker::Default().Receive<Ads::DashboardBannerWanted>().Subscribe(
        *this, [this](const Ads::DashboardBannerWanted& banner) { _hasBanner = banner.Shown; });
    Object()->GetOrAdd<BackBehaviour>()->CloseWhenBackButton([this] {
        if (_current == _home) return false;
        NavigateToIndex(_home);
        return true;
    });
}

void HomeTabBar::DidAppear() {
    _isThere = true;
    for (int i = 0; i < int(_tabs.size()); ++i) _tabs[std::size_t(i)].button->OnClick().Subscribe(Appearance(), [this, i] { Tapped(i); });
    Translation::TranslatorProvider::OnLanguageChanged().Subscribe(Appearance(), [this] { Highlight(); });
    MessageBroker::Default().Receive<EventsTempleTrialButtonTapped>().Subscribe(Appearance(), [this] { NavigateToTempleTrial(); });
    _tabs[std::size_t(_current)].screen->DoAppear();
    Highlight();
    BringBanner();
}

int HomeTabBar::GetElementIndex(const std::string& viewName) const {
    for (std::size_t i = 0; i < _tabs.size(); ++i)
        if (_tabs[i].button->ViewName() == viewName) return int(i);
    return -1;
}

void HomeTabBar::Tapped(int index) {
    const Ref<HomeTab> tab = _tabs[std::size_t(index)].button;
    if (!_openTabs->IsOpen(tab->ViewName(), tab->Level())) return tab->SayLevel();
    if (index != _home) _ads->Hide(Ads::AdsSpaceId::DashboardBanner);
    NavigateToIndex(index);
}

void HomeTabBar::NavigateTo(const std::string& elementName) { NavigateToIndex(GetElementIndex(elementName)); }

void HomeTabBar::OpenTab(const std::string& elementName) {
    _openTabs->Open(elementName);
    Highlight();
}

bool HomeTabBar::IsOpen(const std::string& elementName) const {
    const int index = GetElementIndex(elementName);
    return index >= 0 && _openTabs->IsOpen(elementName, _tabs[std::size_t(index)].button->Level());
}

void HomeTabBar::ShowBadge(const std::string& elementName, const std::string& text) {
    const int index = GetElementIndex(elementName);
    if (index < 0) return;
    _tabs[std::size_t(index)].badge = text;
    Highlight();
}

void HomeTabBar::NavigateToIndex(int index) {
    if (index < 0) return;
    if (_transitioning) {
        _next = index;
        return;
    }
    if (index == _current) return;
    const bool forwards = index > _current;
    const Ref<Shell::Navigator> from = _tabs[std::size_t(_current)].screen, to = _tabs[std::size_t(index)].screen;
    _transitioning = true;
    _current = index;
    if (const Ref<HomeTab> tab = _tabs[std::size_t(index)].button; tab->Level() > 1) _openTabs->Visit(tab->ViewName());
    Highlight();
    Arrange();
    Slide(!forwards)->Out(
        from->Object(), to->Object(), [] {}, [] {});
    const Ref<HomeTabBar> self(this);
    Slide(forwards)->In(
        from->Object(), to->Object(),
        [self, from, to] {
            to->Object()->SetActive(true);
            from->DoDisappear();
            // Now, so that it hears taps while it slides; under another screen, once that has gone.
            if (self->_isThere) to->DoAppear();
        },
        [self, from] {
            if (!self) return;
            from->Object()->SetActive(false);
            self->_transitioning = false;
            self->NavigateToIndex(std::exchange(self->_next, -1));
            self->BringBanner();
        });
}

void HomeTabBar::Highlight() {
    const bool onBoard = _current == _home;
    for (int i = 0; i < int(_tabs.size()); ++i) {
        const Tab& tab = _tabs[std::size_t(i)];
        const std::string& view = tab.button->ViewName();
        const int level = tab.button->Level();
        tab.button->Show(i == _current ? HomeTab::Look::Chosen : _openTabs->IsOpen(view, level) ? HomeTab::Look::Resting : HomeTab::Look::Closed);
        std::string badge = tab.badge;
        if (badge.empty() && _openTabs->IsNew(view, level)) badge = Translation::Translate("TID_tab_new");
        tab.button->ShowBadge(onBoard && tab.button->HasButtonOnBoard() ? "" : badge);
    }
}

void HomeTabBar::Arrange() {
    const bool onBoard = _current == _home;
    _tabBar->SetActive(_tabs.size() > 1 && (_barShown || !onBoard));
    _mainHud->SetActive(_hudShown && onBoard);
    _mainHud->GetOrAdd<CanvasGroup>()->SetAdmitsInput(_barShown);  // during a turn it is only to look at: whoever left would lose its end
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
    _ads->Show(Ads::AdsSpaceId::DashboardBanner, "home").OrLog().Subscribe(*this);
}

void HomeTabBar::BringBanner() {
    if (_current == _home && _barShown && !_hasBanner) ShowBanner();
}

void HomeTabBar::NavigateToTempleTrial() {
    // In a later step: the screen on top ends the board's turn, which may have led here and still be at work.
    Observable<Unit>::Return({}).ObserveOnMainThread().Subscribe(*this, [this] { OpenTempleTrial(); });
}

void HomeTabBar::OpenTempleTrial() {
    if (_templeTrial || !Switches::Temple(*_settings)) return;
    OpenTab("LobbyEventsView");  // leads there from now on, whatever led there first
    _templeTrial = InstantiateAs<Shell::UnityView>(Template<"Views/TempleTrialWrapperView">, Shell::CanvasUtilities::GetOrInstantiateScreenCanvas());
    _templeTrial->DoOnUnLoad([](const Ref<Shell::View>& view) { view->Object()->Destroy(); });
    navigator->PushView(_templeTrial);
}

void HomeTabBar::DidShowOverlay() { _tabs[std::size_t(_current)].screen->DoShownOverlay(); }
void HomeTabBar::DidDismissOverlay() {
    _tabs[std::size_t(_current)].screen->DoDismissedOverlay();
    BringBanner();
}
void HomeTabBar::WillDisappear() {
    _isThere = false;
    _tabs[std::size_t(_current)].screen->DoDisappear();
}
void HomeTabBar::DidUnload() {
    for (const Tab& tab : _tabs) tab.screen->DoUnload();
    _tabs.clear();
}

}  // namespace Vandrel::Ui
