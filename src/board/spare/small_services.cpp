#include "spare/small_services.h"

#include "economy/reward_events.h"

namespace Vandrel::Board {

Observable<int> StarsIntervalCalculator::GetWonStars(int fromLevel, int toLevel) {
    return _stars->GetAllStarsInMemory().Select([fromLevel, toLevel](const std::vector<StarsByLevel>& all) {
        int sum = 0;
        for (const StarsByLevel& stars : all)
            if (fromLevel <= stars.LevelNumber && stars.LevelNumber <= toLevel) sum += stars.StarsCollected;
        return sum;
    });
}

Observable<Unit> RewardCallback::PrepareRewardCallbackEvent(const Economy::Reward& reward) const {
    const auto coins = std::find_if(reward.resources.begin(), reward.resources.end(), [](const Economy::Resource& one) { return one.id == "coins"; });
    return _resources->GetUserResources()
        .Take(1)
        .Do([notifyEvent = _notifyEvent, more = coins == reward.resources.end() ? 0 : coins->quantity](const std::vector<Economy::QlvUserResource>& all) {
            notifyEvent->Execute(std::make_shared<const Economy::RewardCallbackEvent>(Economy::FindResource(all, "coins").Amount, more));
        })
        .AsUnit();
}

}  // namespace Vandrel::Board
