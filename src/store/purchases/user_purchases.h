#pragma once

#include "streams/observable.h"

namespace Vandrel {
class IWebClient;
}
namespace Vandrel::Users {
class IUserAccountService;
}

namespace Vandrel::Store {

// What the player has ever bought for money.
class UserPurchasesService {
public:
    UserPurchasesService(std::shared_ptr<IWebClient> client, std::shared_ptr<Users::IUserAccountService> account)
        : _client(std::move(client)), _account(std::move(account)) {}
    Observable<Unit> LoadPurchases();  // what can't be read stays as it was
    bool Has(const std::string& productId) const;
    void AddUserPurchase(const std::string& productId);

private:
    std::shared_ptr<IWebClient> _client;
    std::shared_ptr<Users::IUserAccountService> _account;
    std::map<std::string, std::set<std::string>> _bought;  // by player
    Lifetime _life;
};

}  // namespace Vandrel::Store
