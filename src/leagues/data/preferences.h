#pragma once

#include "leagues/season.h"

namespace Vandrel {
class IUserPlayerPrefs;
}
namespace Vandrel::Users {
class IUserAccountService;
}

namespace Vandrel::Leagues {

class PlayerPrefsSeasonUnclaimedRewardRepository final : public ISeasonUnclaimedRewardNotificationRepository {
public:
    PlayerPrefsSeasonUnclaimedRewardRepository(std::shared_ptr<IUserPlayerPrefs> userPlayerPrefs, std::shared_ptr<Users::IUserAccountService> account)
        : _userPlayerPrefs(std::move(userPlayerPrefs)), _account(std::move(account)) {}
    Maybe<DateTime> Get() override;
    void Put(DateTime timestamp) override;
    void Clear() override;

private:
    std::string GetKey() const;
    std::shared_ptr<IUserPlayerPrefs> _userPlayerPrefs;
    std::shared_ptr<Users::IUserAccountService> _account;
};

// The seasons' prizes that the player has collected since the last Clear.
class IRewardsCollectedCountRepository {
public:
    virtual ~IRewardsCollectedCountRepository() = default;
    virtual int Get() = 0;
    virtual void Increment() = 0;
    virtual void Clear() = 0;
};
class PlayerPrefsRewardsCollectedCountRepository final : public IRewardsCollectedCountRepository {
public:
    explicit PlayerPrefsRewardsCollectedCountRepository(std::shared_ptr<IUserPlayerPrefs> userPlayerPrefs)
        : _userPlayerPrefs(std::move(userPlayerPrefs)) {}
    int Get() override;
    void Increment() override;
    void Clear() override;

private:
    std::shared_ptr<IUserPlayerPrefs> _userPlayerPrefs;
};

}  // namespace Vandrel::Leagues
