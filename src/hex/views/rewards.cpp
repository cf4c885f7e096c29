#include "views/rewards.h"

#include "economy/rewards.h"

namespace Vandrel::Hex {

Observable<Unit> ChestOverTheMap::ShowRewardPopUpWith(const std::vector<Shell::Reward>& rewards, bool multiplyRewardEnabled) {
    Economy::Reward chest{"CHEST_L", {}};
    for (const Shell::Reward& reward : rewards) chest.resources.push_back({reward.Type, int(reward.Amount)});
    const auto popup = Shell::NavigationService::GetOrCreateInstance<Economy::RewardView>();
    popup->WithReward(chest)
        .WithModifyingResources(true)
        .WithSource("collect_reward")
        .WithReferral("HexLevel")
        .WithAdPlacement("multiply_level_reward")
        .WithMultiplyReward(multiplyRewardEnabled);
    Shell::Navigate(popup, {.type = Shell::NavigationType::OVERLAY});
    return Observable<Unit>::Return(Unit());
}

}  // namespace Vandrel::Hex
