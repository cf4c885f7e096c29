#include "tour_commands.h"

#include "economy/lives.h"
#include "economy/rewards.h"
#include "economy/user_resources.h"
#include "engine/tour.h"
#include "shell/global_objects.h"

namespace Vandrel::Economy {
namespace {

using Words = std::vector<std::string>;

std::string gateSays;
bool chestDismissed = false;

Tour::Command Changing(ResourceEventOperation operation) {
    return [operation](const Words& words) {
        ServiceProvider::UserResources()->ModifyResource({{{words.at(1), std::stoll(words.at(2)), Nothing}}, operation, "tour", "tour"});
        return true;
    };
}

bool ShowChest(const Words& words) {
    Reward reward{words.at(1), {}};
    for (std::size_t i = 2; i + 1 < words.size(); i += 2) reward.resources.push_back({words[i], std::stoi(words[i + 1])});
    chestDismissed = false;
    const auto popup = Shell::NavigationService::GetOrCreateInstance<LevelCompletedRewardView>();
    popup->WithReward(reward).WithSource("match_won").WithReferral("gameplay").WithMultiplyReward(true).WithModifyingResources(true).WithDismissCallback(
        [](bool) { chestDismissed = true; });
    Shell::Navigate(popup, Shell::UnityGlobalObjectsProvider::GetMainNavigator(), {.type = Shell::NavigationType::OVERLAY});
    return true;
}

bool AskGate(const Words& words) {
    if (words.size() > 1) return gateSays == words[1];
    gateSays.clear();
    ServiceProvider::TryToPurchaseLives()->Execute(1, 1).Subscribe(ForTheProcess, [](bool mayPlay) { gateSays = mayPlay ? "yes" : "no"; });
    return true;
}

}  // namespace

void AddEconomyCommands() {
    Tour::AddCommand("earn", Changing(ResourceEventOperation::Increment));
    Tour::AddCommand("spend", Changing(ResourceEventOperation::Decrement));
    Tour::AddCommand("chest", ShowChest);
    Tour::AddCommand("dismissed", [](const Words&) { return chestDismissed; });
    Tour::AddCommand("gate", AskGate);
}

}  // namespace Vandrel::Economy
