/*
 * Floats the text as an overlay and dismisses it once its animation state has played; a further
 * Show replays the state on the view already up.
 */
#include "navigation/not_enough_coins.h"

#include "shell/navigation_service.h"

namespace Vandrel::Shell {
namespace {
constexpr const char* shownState = "ShowNotEnoughCoinsForPowerUp";
}

void NotEnoughCoinsFloatingTextView::Show() {
    // Dropped first, or the earlier wait could dismiss the overlay while the new run plays.
    _wait.Dispose();
    if (!HasNavigator()) Navigate(Ref<NotEnoughCoinsFloatingTextView>(this), {.type = NavigationType::OVERLAY, .useOverlay = false});
    _animator->Play(shownState);
    _wait = _animator->WaitPlayed(shownState).Subscribe(*this, [this] { DismissOverlay(); });
}

void FloatingFeedbackNavigator::Show() { NavigationService::GetOrCreateInstance<NotEnoughCoinsFloatingTextView>()->Show(); }

}  // namespace Vandrel::Shell
