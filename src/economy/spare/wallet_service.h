#pragma once

#include "economy/wallet.h"

namespace Vandrel {
class INotifyEvent;
}

namespace Vandrel::Economy {

class KvrWalletService final : public IKvrWalletService {
public:
    KvrWalletService(std::shared_ptr<IUserResources> resources, std::shared_ptr<INotifyEvent> notifyEvent)
        : _resources(std::move(resources)), _notifyEvent(std::move(notifyEvent)) {}
    Observable<Wallet> OneLive(const Capital& extraLife) override { return RegisteredWithdraw(extraLife, "extra_life", "out_of_lives_popup"); }
    Observable<Wallet> GetWallet() override;
    Observable<Wallet> RegisteredWithdraw(const Capital& capital, const std::string& source, const std::string& referral) override;
    Maybe<WalletTransaction> LastTransaction() override { return std::exchange(_last, Nothing); }
    Observable<bool> CanAfford(int price) override { return CanAffordCapital({KvrResource::coins, price}); }
    Observable<Wallet> EnterArena(int price) override { return RegisteredWithdraw({KvrResource::coins, price}, "quendale", "enterArena"); }
    Observable<bool> CanAffordCapital(const Capital& capital) override;

private:
    std::shared_ptr<IUserResources> _resources;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    Maybe<WalletTransaction> _last;
    Lifetime _life;
};

}  // namespace Vandrel::Economy
