#include "wallet/inventory.h"

#include "analytics/economy_events.h"
#include "backend/settings.h"
#include "backend/web_client.h"
#include "foundation/event.h"
#include "shell/global_objects.h"
#include "users/user_account.h"

namespace Vandrel::Economy {
namespace {

constexpr double largest = 9007199254740992;  // up to there a balance is exact

std::string BackendUrl() { return QlvSettings::GetStringOrDefault("BackendUrl"); }

// Other entries than the known resources are passed over.
std::map<KvrResource, double> ReadBalances(const HttpWebResponse& response) {
    std::map<KvrResource, double> balances;
    for (const JsonMember& member : response.BodyAsJsonObject().GetJsonObject("capitals").Members())
        if (const auto resource = ParseKvrResource(member.key)) balances[*resource] = member.value.AsReal();
    return balances;
}

JsonArray Items(const std::vector<Capital>& capitals) {
    const JsonArray items = JsonArray::Create();
    for (const Capital& capital : capitals) items.Add(JsonObject::Create().Add("id", NameOf(capital.Resource)).Add("quantity", capital.Amount));
    return items;
}

void TellCoinsChanged() { Shell::UnityGlobalObjectsProvider::OnCoinsChanged().Invoke(); }

}  // namespace

std::int64_t UserInventoryRepository::GetAmount(KvrResource resource) {
    const double rounded = std::nearbyint(_balances[resource]);
    if (!(std::abs(rounded) <= largest)) throw std::overflow_error("a balance is too large");
    return static_cast<std::int64_t>(rounded);
}
void UserInventoryRepository::Deposit(const std::vector<Capital>& capitals) {
    for (const Capital& capital : capitals) Deposit(capital);
}
void UserInventoryRepository::Withdraw(const std::vector<Capital>& capitals) {
    for (const Capital& capital : capitals) Withdraw(capital);
}

Observable<WalletSnapshot> BackendUserInventory::Synchronize() const {
    return _account->GetUserIdAsync()
        .SelectMany([client = _webClient](const Users::UserId& id) {
            return client->Get(BackendUrl() + "/users/:userId/economy")->ReplacePathParam("userId", id.Value)->Send();
        })
        .SelectMany(ParseWith(ReadBalances))
        .Select([](const std::map<KvrResource, double>& balances) -> WalletSnapshot { return std::make_shared<UserInventoryRepository>(balances); });
}

Observable<Unit> BackendUserInventory::Move(const char* how, const Capital& capital) const {
    return _account->GetUserIdAsync()
        .SelectMany([client = _webClient, how, capital](const Users::UserId& id) {
            return client->Post(BackendUrl() + "/users/:userId/economy/currency/:resource/" + how + "/:amount")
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
            return client->Post(BackendUrl() + "/users/:userId/resources/updates")->ReplacePathParam("userId", id.Value)->Send(body);
        })
        .AsUnit();
}

void UserInventoryService::TagCoins() { _outside.setUserProperty("coins_balance", _wallet.GetAmount(KvrResource::coins)); }

Observable<Unit> UserInventoryService::SynchronizeInventory() {
    return _backend.Synchronize()
        .Do([this](const WalletSnapshot& wallet) { _wallet = UserInventoryRepository(wallet->GetAllResources()); })
        .AsUnit()
        .BoundTo(_life);
}

Observable<WalletSnapshot> UserInventoryService::Deposit(const Capital& capital, const std::string& source, const std::string& referral) {
    return _backend.Deposit(capital)
        .Select([=, this] {
            _wallet.Deposit(capital);
            _outside.backendChanged();
            _notifyEvent->Execute(_events->EarnCurrency(NameOf(capital.Resource), capital.Amount, source, referral));
            TagCoins();
            return Wallet();
        })
        .BoundTo(_life);
}

std::int64_t UserInventoryService::GetCurrentAmount(KvrResource resource) {
    const auto balances = _wallet.GetAllResources();
    const auto found = balances.find(resource);
    return found == balances.end() ? 0 : static_cast<std::int64_t>(std::clamp(found->second, -largest, largest));
}

WalletSnapshot UserInventoryService::Withdraw(const Capital& capital, const std::string& source, const std::string& referral) {
    if (_wallet.GetAmount(capital.Resource) < capital.Amount) {
        _notifyEvent->Execute(_events->WalletError());
        return Wallet();
    }
    _wallet.Withdraw(capital);
    TellCoinsChanged();
    _backend.Withdraw(capital).Subscribe(
        _life,
        [=, this] {
            _outside.backendChanged();
            TellCoinsChanged();
            _notifyEvent->Execute(_events->SpendCurrency(NameOf(capital.Resource), capital.Amount, source, referral));
            TagCoins();
        },
        [this](const std::exception_ptr& error) {
            LogStreamError("a withdrawal from the wallet", error);
            ReadAgain();
        });
    return Wallet();
}

// What was taken here in advance wasn't taken there: the backend's balances hold.
void UserInventoryService::ReadAgain() {
    SynchronizeInventory().OrLog().Subscribe(_life, {}, {}, [this] {
        _outside.backendChanged();
        TellCoinsChanged();
    });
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
            _outside.backendChanged();
            TagCoins();
        })
        .BoundTo(_life);
}

Observable<WalletSnapshot> KvrWalletService::GetWallet() {
    return _inventory->SynchronizeInventory().Select([inventory = _inventory] { return inventory->Wallet(); });
}
Observable<bool> KvrWalletService::CanAffordCapital(const Capital& capital) {
    return GetWallet().Select(
        [capital](const WalletSnapshot& wallet) { return wallet->CanAfford(capital.Resource, static_cast<double>(capital.Amount)); });
}

Observable<WalletSnapshot> KvrWalletService::RegisteredWithdraw(const Capital& capital, const std::string& source, const std::string& referral) {
    const bool pays = _inventory->Wallet()->CanAfford(capital.Resource, static_cast<double>(capital.Amount));
    _inventory->Withdraw(capital, source, referral);
    _tagUserProperties();
    if (pays) _last = WalletTransaction{TransactionType::WITHDRAW, capital};
    return Observable<WalletSnapshot>::Start([inventory = _inventory] { return inventory->Wallet(); });
}

}  // namespace Vandrel::Economy
