#include "navigation/not_enough_coins.h"

#include "shell/global_objects.h"
#include "shell/navigation_service.h"

namespace Vandrel::Shell {
namespace {
constexpr const char* shownState = "ShowNotEnoughCoinsForPowerUp";
}

void NotEnoughCoinsFloatingTextView::Show() {
    _wait.Dispose();
    if (!HasNavigator()) {
        NavigateOptions options;
        options.type = NavigationType::OVERLAY;
        options.useOverlay = false;
        Navigate(Ref<NotEnoughCoinsFloatingTextView>(this), UnityGlobalObjectsProvider::GetMainNavigator(), options);
    }
    _animator->Play(shownState);
    _wait = _animator->WaitPlayed(shownState).Subscribe(*this, [this] { DismissOverlay(); });
}

void FloatingFeedbackNavigator::Show() { NavigationService::GetOrCreateInstance<NotEnoughCoinsFloatingTextView>()->Show(); }

}  // namespace Vandrel::Shell
