#include "spare/inventory.h"

#include "analytics/economy_events.h"
#include "backend/settings.h"
#include "backend/web_client.h"
#include "foundation/event.h"
#include "foundation/json_record.h"
#include "shell/messages.h"
#include "users/user_account.h"

namespace Vandrel::Economy {
namespace {

int WholeNumber(double balance) {
    if (!(std::abs(balance) <= std::numeric_limits<int>::max())) throw std::overflow_error("a balance is too large");
    return static_cast<int>(balance);
}

// Other entries than the known resources are passed over; here their names are exact.
UserInventoryRepository ReadBalances(const HttpWebResponse& response) {
    struct WalletDto {
        std::map<std::string, double> capitals;
        void Fields(JsonFields& f) { f("capitals", capitals); }
    };
    std::map<KvrResource, double> balances;
    for (const auto& [name, balance] : FromJson<WalletDto>(response.BodyAsJsonObject().Node()).capitals)
        if (const auto resource = ParseKvrResource(name); resource && name == NameOf(*resource)) balances[*resource] = balance;
    return UserInventoryRepository(balances);
}

JsonArray Items(const std::vector<Capital>& capitals) {
    const JsonArray items = JsonArray::Create();
    for (const Capital& capital : capitals) items.Add(JsonObject::Create().Add("id", NameOf(capital.Resource)).Add("quantity", capital.Amount));
    return items;
}

std::string Address(const char* path) { return QlvSettings::GetStringOrDefault("BackendUrl") + path; }
void TellCoinsChanged() { MessageBroker::Default().Publish(Shell::CoinsChanged{}); }

}  // namespace

int UserInventoryRepository::GetAmount(KvrResource resource) { return WholeNumber(std::nearbyint(_balances[resource])); }
void UserInventoryRepository::Deposit(const std::vector<Capital>& capitals) {
    for (const Capital& capital : capitals) Deposit(capital);
}
void UserInventoryRepository::Withdraw(const std::vector<Capital>& capitals) {
    for (const Capital& capital : capitals) Withdraw(capital);
}

Observable<UserInventoryRepository> BackendUserInventory::Synchronize() const {
    return _account->GetUserIdAsync()
        .SelectMany([client = _webClient](const Users::UserId& id) {
            return client->Get(Address("/users/:userId/economy"))->ReplacePathParam("userId", id.Value)->Send();
        })
        .SelectMany(ParseWith(ReadBalances));
}

Observable<Unit> BackendUserInventory::Move(const char* how, const Capital& capital) const {
    return _account->GetUserIdAsync()
        .SelectMany([client = _webClient, how, capital](const Users::UserId& id) {
            return client->Post(Address("/users/:userId/economy/currency/:resource/") + how + "/:amount")
                ->Once()
                ->ReplacePathParam("userId", id.Value)
                ->ReplacePathParam("resource", NameOf(capital.Resource))
                ->ReplacePathParam("amount", std::to_string(capital.Amount))
                ->SendJson("{}");
        })
        .AsUnit();
}
Observable<Unit> BackendUserInventory::Deposit(const Capital& capital) const { return Move("earn", capital); }
Observable<Unit> BackendUserInventory::Withdraw(const Capital& capital) const { return Move("spend", capital); }

Observable<Unit> BackendUserInventory::Update(const std::vector<Capital>& additions, const std::vector<Capital>& subtractions) const {
    const JsonObject operations = JsonObject::Create().Add("additions", Items(additions)).Add("subtractions", Items(subtractions));
    return _account->GetUserIdAsync()
        .SelectMany([client = _webClient, body = JsonObject::Create().Add("itemOperations", operations)](const Users::UserId& id) {
            return client->Post(Address("/users/:userId/resources/updates"))->Once()->ReplacePathParam("userId", id.Value)->Send(body);
        })
        .AsUnit();
}

void UserInventoryService::TagCoins() { _setUserProperty("coins_balance", _wallet.GetAmount(KvrResource::coins)); }

Observable<Unit> UserInventoryService::SynchronizeInventory() {
    return _backend.Synchronize().Do([this](const UserInventoryRepository& wallet) { _wallet = wallet; }).AsUnit().BoundTo(_life);
}

Observable<UserInventoryRepository> UserInventoryService::Deposit(const Capital& capital, const std::string& source, const std::string& referral) {
    return _backend.Deposit(capital)
        .Select([=, this] {
            _wallet.Deposit(capital);
            _notifyEvent->Execute(_events->EarnCurrency(NameOf(capital.Resource), capital.Amount, source, referral));
            TagCoins();
            return Wallet();
        })
        .BoundTo(_life);
}

int UserInventoryService::GetCurrentAmount(KvrResource resource) const {
    const auto balances = _wallet.GetAllResources();
    const auto found = balances.find(resource);
    return found == balances.end() ? 0 : WholeNumber(found->second);
}

UserInventoryRepository UserInventoryService::Withdraw(const Capital& capital, const std::string& source, const std::string& referral) {
    if (_wallet.GetAmount(capital.Resource) < capital.Amount) {
        _notifyEvent->Execute(_events->WalletError());
        return Wallet();
    }
    _wallet.Withdraw(capital);
    TellCoinsChanged();
    _backend.Withdraw(capital).OrLog().Subscribe(_life, [=, this] {
        _notifyEvent->Execute(_events->SpendCurrency(NameOf(capital.Resource), capital.Amount, source, referral));
        TagCoins();
    });
    return Wallet();
}

Observable<Unit> UserInventoryService::Subtract(const Capital& capital, const std::string& source, const std::string& referral) {
    return Observable<Unit>::Start([=, this] { Withdraw(capital, source, referral); }).BoundTo(_life);
}

void UserInventoryService::LocalDeposit(const Capital& capital, const std::string& source, const std::string& referral) {
    _wallet.Deposit(capital);
    _notifyEvent->Execute(_events->EarnCurrency(NameOf(capital.Resource), capital.Amount, source, referral));
    TagCoins();
    TellCoinsChanged();
}
void UserInventoryService::LocalWithdraw(const Capital& capital, const std::string& source, const std::string& referral) {
    _wallet.Withdraw(capital);
    _notifyEvent->Execute(_events->SpendCurrency(NameOf(capital.Resource), capital.Amount, source, referral));
    TagCoins();
    TellCoinsChanged();
}

Observable<Unit> UserInventoryService::Update(const std::vector<Capital>& additions, const std::vector<Capital>& subtractions) {
    return _backend.Update(additions, subtractions)
        .Do([=, this] {
            _wallet.Deposit(additions);
            _wallet.Withdraw(subtractions);
            TagCoins();
        })
        .BoundTo(_life);
}

}  // namespace Vandrel::Economy
