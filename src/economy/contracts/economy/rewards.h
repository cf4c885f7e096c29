#pragma once

#include "foundation/accessor.h"
#include "shell/navigation_service.h"

namespace Vandrel::Economy {

struct Resource {
    std::string id;  // as the player's resources are named
    int quantity = 0;
    bool operator==(const Resource&) const = default;
};
struct Reward {
    std::string name;  // of the chest; it chooses how that looks
    std::vector<Resource> resources;
    bool operator==(const Reward&) const = default;
};

// Rewards that the platform has for events of the game.
class IRewardsService {
public:
    virtual ~IRewardsService() = default;
    virtual Observable<Reward> AddRewardObservable(const std::string& eventId) = 0;  // also granted by it; none for nobody
    // Only told. For the chest of a level it names the level: the report of its win may not have arrived yet.
    virtual Observable<Reward> GetEventRewardsObservable(const std::string& eventId, const Maybe<int>& level = Nothing) = 0;
};

// The popup in which a reward comes out of its chest:
//
//     const auto popup = Shell::NavigationService::GetOrCreateInstance<Economy::RewardView>();
//     popup->WithReward(reward).WithSource("lucky_spin").WithReferral("lucky_spin").WithModifyingResources(true).WithDismissCallback(...);
//     Shell::Navigate(popup, {.type = Shell::NavigationType::OVERLAY});
//
// What isn't said anew for a showing has its default again.
class RewardView : public Shell::UnityView {
public:
    RewardView& WithReward(Reward reward) { return _next.reward = std::move(reward), _hasNext = true, *this; }
    RewardView& WithSource(std::string source) { return _next.source = std::move(source), *this; }
    RewardView& WithReferral(std::string referral) { return _next.referral = std::move(referral), *this; }
    RewardView& WithAdPlacement(std::string placement) { return _next.adPlacement = std::move(placement), *this; }
    RewardView& WithMultiplyReward(bool offered) { return _next.multiplyOffered = offered, *this; }
    RewardView& WithSkipContinueButton(bool without) { return _next.withoutContinueButton = without, *this; }
    // Whether claiming grants the resources; else they were granted before.
    RewardView& WithModifyingResources(bool grants) { return _next.grants = grants, *this; }
    // Called once, when the player has claimed; with true after a video has multiplied the reward.
    RewardView& WithDismissCallback(std::function<void(bool)> callback) { return _next.onDismissed = std::move(callback), *this; }
    // How it will be opened, and so how it leaves.
    RewardView& WithNavigationType(Shell::NavigationType type) { return _next.navigationType = type, *this; }

protected:
    struct Showing {
        Reward reward;
        std::string source, referral, adPlacement = "multiply_board_reward";
        std::function<void(bool)> onDismissed;
        bool multiplyOffered = false, withoutContinueButton = false, grants = false;
        Shell::NavigationType navigationType = Shell::NavigationType::OVERLAY;
    };
    bool HasNext() const { return _hasNext; }
    Showing TakeShowing() { return _hasNext = false, std::exchange(_next, {}); }

private:
    Showing _next;
    bool _hasNext = false;
};
// The same for won levels, with more of a celebration.
class LevelCompletedRewardView : public RewardView {};

}  // namespace Vandrel::Economy

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Economy::IRewardsService> RewardsService{"ServiceProvider.RewardsService"};
}
