#include "spare/wallet_service.h"

#include "analytics/economy_events.h"

namespace Vandrel::Economy {
namespace {

bool Affords(const Wallet& wallet, const Capital& capital) { return FindResource(wallet, NameOf(capital.Resource)).Amount >= capital.Amount; }

}  // namespace

Observable<Wallet> KvrWalletService::GetWallet() {
    return Observable<Wallet>::Defer([resources = _resources] {
        resources->ResetCache();
        return resources->GetUserResources();
    });
}

Observable<bool> KvrWalletService::CanAffordCapital(const Capital& capital) {
    return GetWallet().Select([capital](const Wallet& wallet) { return Affords(wallet, capital); });
}

Observable<Wallet> KvrWalletService::RegisteredWithdraw(const Capital& capital, const std::string& source, const std::string& referral) {
    return GetWallet()
        .SelectMany([=, this](const Wallet& before) {
            if (!Affords(before, capital)) {
                _notifyEvent->Execute(Analytics::EconomyEventsProvider().WalletError());
                return Observable<Wallet>::Return(before);
            }
            return _resources->Apply({{{{NameOf(capital.Resource), capital.Amount, Nothing}}, ResourceEventOperation::Decrement, source, referral}})
                .SelectMany([this] { return _resources->GetUserResources(); })
                .Do([this, capital] {
                    _last = WalletTransaction{TransactionType::WITHDRAW, capital};
                });
        })
        .BoundTo(_life);
}

}  // namespace Vandrel::Economy
