#pragma once

#include "shell/accessor.h"
#include "streams/maybe.h"
#include "streams/observable.h"

namespace Vandrel::Economy {

enum class KvrResource { coins = 0, lives = 1, bombPowerUp = 2, rightAnswerPowerUp = 3, noAds = 4 };
const char* NameOf(KvrResource resource);                      // as the backends spell it
Maybe<KvrResource> ParseKvrResource(const std::string& name);  // exact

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

class IUserInventoryRepository {
public:
    virtual ~IUserInventoryRepository() = default;
    virtual std::int64_t GetAmount(KvrResource resource) = 0;
    virtual bool CanAfford(KvrResource resource, double amount) = 0;
    virtual void Deposit(const Capital& capital) = 0;
    virtual void Deposit(const std::vector<Capital>& capitals) = 0;
    virtual void Withdraw(const Capital& capital) = 0;
    virtual void Withdraw(const std::vector<Capital>& capitals) = 0;
    virtual std::map<KvrResource, double> GetAllResources() = 0;
};
using WalletSnapshot = std::shared_ptr<IUserInventoryRepository>;  // later changes don't reach it

// The app's own copy of the balances, and the operations that change them here and on the backend.
class IUserInventoryService {
public:
    virtual ~IUserInventoryService() = default;
    virtual WalletSnapshot Wallet() = 0;
    virtual Observable<Unit> SynchronizeInventory() = 0;
    virtual Observable<WalletSnapshot> Deposit(const Capital& capital, const std::string& source, const std::string& referral) = 0;
    virtual std::int64_t GetCurrentAmount(KvrResource resource) = 0;
    virtual bool CanAfford(KvrResource resource, int amount) = 0;
    virtual WalletSnapshot Withdraw(const Capital& capital, const std::string& source, const std::string& referral) = 0;
    virtual Observable<Unit> Subtract(const Capital& capital, const std::string& source, const std::string& referral) = 0;
    virtual void Clear() = 0;
    virtual void LocalDeposit(const Capital& capital, const std::string& source, const std::string& referral) = 0;
    virtual void LocalWithdraw(const Capital& capital, const std::string& source, const std::string& referral) = 0;
    virtual Observable<Unit> Update(const std::vector<Capital>& additions, const std::vector<Capital>& subtractions) = 0;
};

class IKvrWalletService {
public:
    virtual ~IKvrWalletService() = default;
    virtual Observable<WalletSnapshot> OneLive(const Capital& extraLife) = 0;
    virtual Observable<WalletSnapshot> GetWallet() = 0;  // always fresh
    virtual Observable<WalletSnapshot> RegisteredWithdraw(const Capital& capital, const std::string& source, const std::string& referral) = 0;
    virtual Maybe<WalletTransaction> LastTransaction() = 0;  // and forgets it
    virtual Observable<bool> CanAfford(int price) = 0;
    virtual Observable<WalletSnapshot> EnterArena(int price) = 0;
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
inline constexpr Accessor<Economy::IUserInventoryService> UserInventoryService{"ServiceProvider.UserInventoryService"};
inline constexpr Accessor<Economy::IKvrWalletService> WalletService{"ServiceProvider.WalletService"};
}  // namespace Vandrel::ServiceProvider
namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Economy::INotifyNewUserInitialWallet> NotifyNewUserInitialWallet{"ActionsProvider.NotifyNewUserInitialWallet"};
}
