#include "screen/tab_badge.h"

#include "shell/events.h"
#include "ui/home.h"

namespace Vandrel::Leagues {

// The bar comes and goes with each level; at the first time its tabs aren't made yet.
void LeaderBoardsTabBarButton::OnEnabled() {
    _shown.Clear();
    NextFrame().Subscribe(_shown, [this] { UpdateBadge(_prizeWaits && _prizeWaits()); });
    EventsProvider::On<Shell::UnclaimedSeasonRewardsEvent>().Subscribe(
        _shown, [](const std::shared_ptr<const Shell::UnclaimedSeasonRewardsEvent>& event) { UpdateBadge(event->rewardsToClaim > 0); });
}

void LeaderBoardsTabBarButton::UpdateBadge(bool waits) {
    if (const auto home = Ui::HomeTabBarInScene()) home->ShowBadge("LeaderBoardsView", waits ? "!" : "");
}

}  // namespace Vandrel::Leagues
