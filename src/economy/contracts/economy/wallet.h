#pragma once

#include "economy/user_resources.h"

namespace Vandrel::Economy {

enum class KvrResource { coins = 0, lives = 1, bombPowerUp = 2, rightAnswerPowerUp = 3, noAds = 4 };
const char* NameOf(KvrResource resource);                      // as the backends spell it
Maybe<KvrResource> ParseKvrResource(const std::string& name);  // in whatever letters

struct Capital {
    KvrResource Resource = KvrResource::coins;
    std::int64_t Amount = 0;
    bool operator==(const Capital&) const = default;
};

enum class TransactionType { DEPOSIT = 0, WITHDRAW = 1 };
struct WalletTransaction {
    TransactionType Type = TransactionType::DEPOSIT;
    Capital Amount;
    bool operator==(const WalletTransaction&) const = default;
};

using Wallet = std::vector<QlvUserResource>;  // all that the player has

// Takes what something costs before it begins.
class IKvrWalletService {
public:
    virtual ~IKvrWalletService() = default;
    virtual Observable<Wallet> OneLive(const Capital& extraLife) = 0;
    virtual Observable<Wallet> GetWallet() = 0;  // always fresh
    // What is left then; all of it where that isn't enough.
    virtual Observable<Wallet> RegisteredWithdraw(const Capital& capital, const std::string& source, const std::string& referral) = 0;
    virtual Maybe<WalletTransaction> LastTransaction() = 0;  // and forgets it
    virtual Observable<bool> CanAfford(int price) = 0;
    virtual Observable<Wallet> EnterArena(int price) = 0;
    virtual Observable<bool> CanAffordCapital(const Capital& capital) = 0;
};

// Tells analytics what a new account starts with.
class INotifyNewUserInitialWallet {
public:
    virtual ~INotifyNewUserInitialWallet() = default;
    virtual Observable<Unit> Execute() = 0;
};

}  // namespace Vandrel::Economy

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Economy::IKvrWalletService> WalletService{"ServiceProvider.WalletService"};
}  // namespace Vandrel::ServiceProvider
namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Economy::INotifyNewUserInitialWallet> NotifyNewUserInitialWallet{"ActionsProvider.NotifyNewUserInitialWallet"};
}
