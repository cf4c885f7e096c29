/*
 * Holds the player's balances in memory, moves them at the backend, and offers purchases on top.
 * UserInventoryRepository is plain arithmetic on a map. UserInventoryService owns one as its live
 * copy, beside a BackendUserInventory that it holds by value. KvrWalletService keeps no balances
 * of its own: it shares an inventory service and remembers one transaction until somebody takes
 * it.
 */
#pragma once

#include "economy/wallet.h"

namespace Vandrel {
// Declarations are enough here, because a shared_ptr member doesn't need the complete type; code
// that calls these classes must include their headers.
class INotifyEvent;
class IWebClient;
namespace Analytics {
class IEconomyEventsProvider;
}
namespace Users {
class IUserAccountService;
}
}  // namespace Vandrel

namespace Vandrel::Economy {

// Balances may be fractions, and fall below 0.
class UserInventoryRepository final : public IUserInventoryRepository {
public:
    UserInventoryRepository() = default;
    // Explicit, so that a bare map never turns into a wallet unnoticed.
    explicit UserInventoryRepository(std::map<KvrResource, double> balances) : _balances(std::move(balances)) {}
    std::int64_t GetAmount(KvrResource resource) override;  // rounded, halves to even
    // Compares the rounded balance, not the stored fraction: 9.5 rounds to 10 and so affords 10,
    // while 8.5 rounds to 8 and doesn't afford 8.5.
    bool CanAfford(KvrResource resource, double amount) override { return static_cast<double>(GetAmount(resource)) >= amount; }
    // A resource without an entry starts at 0, since operator[] inserts it.
    void Deposit(const Capital& capital) override { _balances[capital.Resource] += static_cast<double>(capital.Amount); }
    void Deposit(const std::vector<Capital>& capitals) override;
    // Doesn't ask CanAfford: taking 5 from a resource without an entry leaves -5. A caller that
    // must not overdraw has to check first.
    void Withdraw(const Capital& capital) override { _balances[capital.Resource] -= static_cast<double>(capital.Amount); }
    void Withdraw(const std::vector<Capital>& capitals) override;
    std::map<KvrResource, double> GetAllResources() override { return _balances; }

private:
    std::map<KvrResource, double> _balances;
};

// The game backend's side of the wallet.
class BackendUserInventory {
public:
    BackendUserInventory(std::shared_ptr<Users::IUserAccountService> account, std::shared_ptr<IWebClient> webClient)
        : _account(std::move(account)), _webClient(std::move(webClient)) {}
    Observable<WalletSnapshot> Synchronize() const;
    Observable<Unit> Deposit(const Capital& capital) const;
    Observable<Unit> Withdraw(const Capital& capital) const;
    Observable<Unit> Update(const std::vector<Capital>& additions, const std::vector<Capital>& subtractions) const;

private:
    Observable<Unit> Move(const char* how, const Capital& capital) const;
    std::shared_ptr<Users::IUserAccountService> _account;
    std::shared_ptr<IWebClient> _webClient;
};

class UserInventoryService final : public IUserInventoryService {
public:
    struct Outside {
        std::function<void(const std::string& property, std::int64_t value)> setUserProperty;
        std::function<void()> backendChanged;  // other copies of the balances are out of date
    };
    UserInventoryService(BackendUserInventory backend, std::shared_ptr<INotifyEvent> notifyEvent,
                         std::shared_ptr<Analytics::IEconomyEventsProvider> events, Outside outside)
        : _backend(std::move(backend)), _notifyEvent(std::move(notifyEvent)), _events(std::move(events)), _outside(std::move(outside)) {}

    // Copies the balances at each call, so a snapshot already handed out doesn't follow later
    // changes; ask again for current ones.
    WalletSnapshot Wallet() override { return std::make_shared<UserInventoryRepository>(_wallet); }
    Observable<Unit> SynchronizeInventory() override;
    Observable<WalletSnapshot> Deposit(const Capital& capital, const std::string& source, const std::string& referral) override;
    std::int64_t GetCurrentAmount(KvrResource resource) override;
    bool CanAfford(KvrResource resource, int amount) override { return GetCurrentAmount(resource) >= amount; }
    WalletSnapshot Withdraw(const Capital& capital, const std::string& source, const std::string& referral) override;
    Observable<Unit> Subtract(const Capital& capital, const std::string& source, const std::string& referral) override;
    // Empties the local copy only: the backend isn't told, and snapshots given out before keep
    // their amounts.
    void Clear() override { _wallet = {}; }
    void LocalDeposit(const Capital& capital, const std::string& source, const std::string& referral) override;
    void LocalWithdraw(const Capital& capital, const std::string& source, const std::string& referral) override;
    Observable<Unit> Update(const std::vector<Capital>& additions, const std::vector<Capital>& subtractions) override;

private:
    void TagCoins();
    void ReadAgain();
    BackendUserInventory _backend;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<Analytics::IEconomyEventsProvider> _events;
    Outside _outside;
    UserInventoryRepository _wallet;  // empty before the first synchronisation
    // Declared last and therefore destroyed first, while the members above still exist; keep new
    // members above it.
    Lifetime _life;
};

class KvrWalletService final : public IKvrWalletService {
public:
    KvrWalletService(std::shared_ptr<IUserInventoryService> inventory, std::function<void()> tagUserProperties)
        : _inventory(std::move(inventory)), _tagUserProperties(std::move(tagUserProperties)) {}
    // The caller chooses resource and amount; only the source and referral are fixed here.
    Observable<WalletSnapshot> OneLive(const Capital& extraLife) override {
        return RegisteredWithdraw(extraLife, "extra_life", "out_of_lives_popup");
    }
    Observable<WalletSnapshot> GetWallet() override;
    Observable<WalletSnapshot> RegisteredWithdraw(const Capital& capital, const std::string& source, const std::string& referral) override;
    // Taking the transaction also clears it, so a second call gives Nothing until another is
    // stored.
    Maybe<WalletTransaction> LastTransaction() override { return std::exchange(_last, Nothing); }
    Observable<bool> CanAfford(int price) override { return CanAffordCapital({KvrResource::coins, price}); }
    // Takes a bare number and always charges coins: 50 becomes {coins, 50}, on the same path as
    // OneLive.
    Observable<WalletSnapshot> EnterArena(int price) override { return RegisteredWithdraw({KvrResource::coins, price}, "quendale", "enterArena"); }
    Observable<bool> CanAffordCapital(const Capital& capital) override;
    // Looks without taking, so LastTransaction still has it afterwards.
    bool HasLastTransaction() const { return _last.HasValue(); }

private:
    std::shared_ptr<IUserInventoryService> _inventory;
    std::function<void()> _tagUserProperties;
    Maybe<WalletTransaction> _last;
};

}  // namespace Vandrel::Economy
