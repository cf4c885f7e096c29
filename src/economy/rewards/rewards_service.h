#pragma once

#include "economy/rewards.h"

namespace Vandrel {
class IWebClient;
class PlatformServices;
namespace Users {
class IUserAccountService;
}
}  // namespace Vandrel

namespace Vandrel::Economy {

// The platform's event rewards over HTTP.
class PlatformRewardsService {
public:
    explicit PlatformRewardsService(const PlatformServices& platform);
    Observable<Reward> PublishEvent(const std::string& userId, const std::string& eventId) const;
    Observable<Reward> GetEventReward(const std::string& eventId, const Maybe<int>& level) const;

private:
    std::string _apiUrl, _gameId;
    std::shared_ptr<IWebClient> _webClient;
};

class RewardsService final : public IRewardsService {
public:
    RewardsService(PlatformRewardsService platform, std::shared_ptr<Users::IUserAccountService> account)
        : _platform(std::move(platform)), _account(std::move(account)) {}
    Observable<Reward> AddRewardObservable(const std::string& eventId) override;
    Observable<Reward> GetEventRewardsObservable(const std::string& eventId, const Maybe<int>& level) override {
        return _platform.GetEventReward(eventId, level);
    }

private:
    PlatformRewardsService _platform;
    std::shared_ptr<Users::IUserAccountService> _account;
};

}  // namespace Vandrel::Economy
