#pragma once

#include "economy/wallet.h"

namespace Vandrel {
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

// Balances as the game's backend counts them, for hosts that keep their own copy; the game asks IUserResources. They may be
// fractions, and fall below 0.
class UserInventoryRepository {
public:
    UserInventoryRepository() = default;
    explicit UserInventoryRepository(std::map<KvrResource, double> balances) : _balances(std::move(balances)) {}
    int GetAmount(KvrResource resource);  // rounded, halves to even
    bool CanAfford(KvrResource resource, double amount) { return GetAmount(resource) >= amount; }
    void Deposit(const Capital& capital) { _balances[capital.Resource] += static_cast<double>(capital.Amount); }
    void Deposit(const std::vector<Capital>& capitals);
    void Withdraw(const Capital& capital) { _balances[capital.Resource] -= static_cast<double>(capital.Amount); }
    void Withdraw(const std::vector<Capital>& capitals);
    std::map<KvrResource, double> GetAllResources() const { return _balances; }

private:
    std::map<KvrResource, double> _balances;
};

// The backend's four requests.
class BackendUserInventory {
public:
    BackendUserInventory(std::shared_ptr<Users::IUserAccountService> account, std::shared_ptr<IWebClient> webClient)
        : _account(std::move(account)), _webClient(std::move(webClient)) {}
    Observable<UserInventoryRepository> Synchronize() const;
    Observable<Unit> Deposit(const Capital& capital) const;
    Observable<Unit> Withdraw(const Capital& capital) const;
    Observable<Unit> Update(const std::vector<Capital>& additions, const std::vector<Capital>& subtractions) const;

private:
    Observable<Unit> Move(const char* how, const Capital& capital) const;
    std::shared_ptr<Users::IUserAccountService> _account;
    std::shared_ptr<IWebClient> _webClient;
};

// What is spent is gone here at once, what is earned comes when the backend has taken it.
class UserInventoryService {
public:
    using Tagger = std::function<void(const std::string& property, std::int64_t value)>;
    UserInventoryService(BackendUserInventory backend, Tagger setUserProperty, std::shared_ptr<INotifyEvent> notifyEvent,
                         std::shared_ptr<Analytics::IEconomyEventsProvider> events)
        : _backend(std::move(backend)), _setUserProperty(std::move(setUserProperty)), _notifyEvent(std::move(notifyEvent)), _events(std::move(events)) {}

    UserInventoryRepository Wallet() const { return _wallet; }  // later changes don't reach it
    Observable<Unit> SynchronizeInventory();
    Observable<UserInventoryRepository> Deposit(const Capital& capital, const std::string& source, const std::string& referral);
    int GetCurrentAmount(KvrResource resource) const;  // truncated
    bool CanAfford(KvrResource resource, int amount) const { return GetCurrentAmount(resource) >= amount; }
    UserInventoryRepository Withdraw(const Capital& capital, const std::string& source, const std::string& referral);
    Observable<Unit> Subtract(const Capital& capital, const std::string& source, const std::string& referral);
    void Clear() { _wallet = {}; }
    // For what the backend has changed by another road.
    void LocalDeposit(const Capital& capital, const std::string& source, const std::string& referral);
    void LocalWithdraw(const Capital& capital, const std::string& source, const std::string& referral);
    Observable<Unit> Update(const std::vector<Capital>& additions, const std::vector<Capital>& subtractions);

private:
    void TagCoins();
    BackendUserInventory _backend;
    Tagger _setUserProperty;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<Analytics::IEconomyEventsProvider> _events;
    UserInventoryRepository _wallet;  // empty before the first synchronisation
    Lifetime _life;
};

}  // namespace Vandrel::Economy
