#include "wallet/initial_wallet.h"

#include "analytics/economy_events.h"
#include "users/user_account.h"

namespace Vandrel::Economy {

Observable<Unit> NotifyNewUserInitialWallet::Execute() {
    return Observable<Unit>::Defer(
        [userInfo = _userInfo, notifyEvent = _notifyEvent, events = _events, resources = _resources, told = _told, userId = _userId] {
            const std::string user = userId();
            if (!userInfo->Get().IsNew || *told == user) return Observable<Unit>::Return(Unit());
            return resources->GetUserResources()
                .Do([=](const std::vector<QlvUserResource>& all) {
                    *told = user;
                    for (const QlvUserResource& one : all) notifyEvent->Execute(events->EarnCurrency(one.Name, one.Amount, Referral, Referral));
                })
                .AsUnit();
        });
}

}  // namespace Vandrel::Economy
