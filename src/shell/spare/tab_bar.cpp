#include "spare/tab_bar.h"

#include "engine/scene.h"
#include "shell/canvases.h"
#include "shell/transitions.h"

namespace Vandrel::Shell {

void TabBar::DidLoad() {
    _innerNavigators.clear();
    _tabBarButtons.clear();
    _current = _leaving = {};
    _currentButton = {};
    for (const TemplateRef& from : _tabViews) {
        const Ref<UnityView> root = Instantiate(from, CanvasUtilities::GetOrInstantiateCanvas("views"))->InChildren<UnityView>(true);
        root->DoOnUnLoad([](const Ref<View>& view) { view->Object()->Destroy(); });
        _innerNavigators.push_back(Shell::Navigator::WithRootView(root).ParentTransform(_viewContainer).Build());
        _innerNavigators.back()->SetNavigator(navigator);
    }
    for (const TemplateRef& from : _tabBarButtonsPrefabs)
        _tabBarButtons.push_back(Instantiate(from, _tabBarButtonsContainer)->InChildren<TabBarButton>(true));
    if (_innerNavigators.size() != _tabBarButtons.size())
        throw std::runtime_error("The number of TabBar Buttons and Views defer. Quantity of TabBar Buttons must be exactly the same to Views.");
    if (_defaultTab >= static_cast<int>(_tabBarButtons.size()))
        throw std::runtime_error(
            "The Default Tab is greater than the number of TabBar Buttons you have. Please set DefaultTab variable to a lower number.");
    for (const Ref<Shell::Navigator>& tab : _innerNavigators) {
        tab->SetVisible(false);
        tab->DoLoadInnerViews();
        tab->DoLoad();
    }
    _current = _innerNavigators[_defaultTab];
    _current->SetVisible(true);
    _current->Object()->SetActive(true);
    Choose(_tabBarButtons[_defaultTab]);
}

void TabBar::Choose(const Ref<TabBarButton>& button) {
    if (_currentButton) _currentButton->Deactivate();
    _currentButton = button;
    button->Activate();
}

void TabBar::DidAppear() {
    for (int i = 0; i < static_cast<int>(_tabBarButtons.size()); ++i)
        _tabBarButtons[i]->OnClick().Subscribe(Appearance(), [this, i] { NavigateToIndex(i); });
    _current->DoAppear();
    _currentButton->Activate();
}

Ref<Navigator> TabBar::GetNavigatorFromTab(int index) const {
    if (index < 0 || index >= static_cast<int>(_innerNavigators.size()))
        throw std::runtime_error("Index " + std::to_string(index) + " is greater than the number of TabBar Buttons");
    return _innerNavigators[index];
}

// The tab that is fading out goes at once, so that no two lie over each other.
void TabBar::Finish() {
    if (!_leaving) return;
    _leaving->Object()->SetActive(false);
    _leaving = {};
    _current->Object()->GetOrAdd<CanvasGroup>()->SetAlpha(1);
    _current->SetVisible(true);
    _current->DoAppear();
}

void TabBar::NavigateToIndex(int index) {
    const Ref<Shell::Navigator> target = GetNavigatorFromTab(index);
    if (target == _current) return;
    Finish();
    Choose(_tabBarButtons[index]);
    _leaving = _current;
    _current = target;
    const Ref<TabBar> self(this);
    FadeTransition(0.35f).In(
        _leaving->Object(), target->Object(),
        [self, target] {
            target->Object()->SetActive(true);
            self->_leaving->DoDisappear();
            self->_leaving->SetVisible(false);
        },
        [self, change = ++_change] {
            if (self && self->_change == change) self->Finish();
        });
}

void TabBar::DidShowOverlay() { _current->DoShownOverlay(); }
void TabBar::DidDismissOverlay() { _current->DoDismissedOverlay(); }
void TabBar::WillDisappear() {
    Finish();
    _current->DoDisappear();
}
void TabBar::DidUnload() {
    _leaving = {};
    for (const Ref<Shell::Navigator>& tab : _innerNavigators) tab->DoUnload();
    for (const Ref<TabBarButton>& button : _tabBarButtons) button->Object()->Destroy();
}

}  // namespace Vandrel::Shell
