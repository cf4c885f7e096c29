#pragma once

#include "economy/wallet.h"

namespace Vandrel::Economy {

// Takes a price in coins before something begins.
class CoinsConsumer {
public:
    using Action = std::function<void()>;
    explicit CoinsConsumer(std::shared_ptr<IKvrWalletService> walletService) : _walletService(std::move(walletService)) {}
    // onRemoveCoins shows the coins leaving, then runs the action.
    void Invoke(const Action& action, const Action& onCannotAfford, int entryCoinsCost, const std::function<void(const Action&)>& onRemoveCoins) {
        _walletService->CanAfford(entryCoinsCost).Subscribe(_life, [=, this](bool affordable) {
            if (!affordable) return onCannotAfford();
            if (entryCoinsCost == 0) return action();
            _walletService->EnterArena(entryCoinsCost).Subscribe(_life, [=] { onRemoveCoins(action); });
        });
    }

private:
    std::shared_ptr<IKvrWalletService> _walletService;
    Lifetime _life;
};

}  // namespace Vandrel::Economy
