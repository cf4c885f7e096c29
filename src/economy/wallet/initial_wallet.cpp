#include "wallet/initial_wallet.h"

#include "analytics/economy_events.h"
#include "users/user_account.h"

namespace Vandrel::Economy {

Observable<Unit> NotifyNewUserInitialWallet::Execute() {
    return Observable<Unit>::Defer([userInfo = _userInfo, notifyEvent = _notifyEvent, events = _events, resources = _resources] {
        if (!userInfo->Get().IsNew) return Observable<Unit>::Return(Unit());
        return resources->GetUserResources()
            .Do([=](const std::vector<QlvUserResource>& all) {
                for (const QlvUserResource& one : all) notifyEvent->Execute(events->EarnCurrency(one.Name, one.Amount, Referral, Referral));
            })
            .AsUnit();
    });
}

}  // namespace Vandrel::Economy
