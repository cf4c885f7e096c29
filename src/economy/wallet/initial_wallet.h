#pragma once

#include "economy/user_resources.h"
#include "economy/wallet.h"

namespace Vandrel {
class INotifyEvent;
namespace Analytics {
class IEconomyEventsProvider;
}
namespace Users {
class ILoggedUserInfoRepository;
}
}  // namespace Vandrel

namespace Vandrel::Economy {

// Once for each account, however often the game is loaded in this run.
class NotifyNewUserInitialWallet final : public INotifyNewUserInitialWallet {
public:
    static constexpr const char* Referral = "new_user";
    NotifyNewUserInitialWallet(std::shared_ptr<Users::ILoggedUserInfoRepository> userInfo, std::shared_ptr<INotifyEvent> notifyEvent,
                               std::shared_ptr<Analytics::IEconomyEventsProvider> events, std::shared_ptr<IUserResources> resources,
                               std::function<std::string()> userId)
        : _userInfo(std::move(userInfo)), _notifyEvent(std::move(notifyEvent)), _events(std::move(events)), _resources(std::move(resources)),
          _userId(std::move(userId)) {}
    Observable<Unit> Execute() override;

private:
    std::shared_ptr<Users::ILoggedUserInfoRepository> _userInfo;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<Analytics::IEconomyEventsProvider> _events;
    std::shared_ptr<IUserResources> _resources;
    std::function<std::string()> _userId;
    std::shared_ptr<std::string> _told = std::make_shared<std::string>();  // whose
};

}  // namespace Vandrel::Economy
