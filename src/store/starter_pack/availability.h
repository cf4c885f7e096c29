#pragma once

#include "purchases/product.h"
#include "streams/time.h"

namespace Vandrel {
class IGameSettingsService;
class IUserPlayerPrefs;
}  // namespace Vandrel
namespace Vandrel::Users {
class IUserAccountService;
}

namespace Vandrel::Store {

class PurchaseService;
class UserPurchasesService;

// The travel pack can be had once, in the days after it was first offered.
class HasAvailableStarterPack {
public:
    struct Parts {
        std::shared_ptr<PurchaseService> purchases;
        std::shared_ptr<UserPurchasesService> history;
        std::shared_ptr<IGameSettingsService> settings;
        std::shared_ptr<IUserPlayerPrefs> prefs;
        std::shared_ptr<Users::IUserAccountService> account;
    };
    explicit HasAvailableStarterPack(Parts parts) : _parts(std::move(parts)) {}

    // Its time begins when this is asked for the first time while there is one to sell.
    bool Execute();
    TimeSpan Left() const;  // zero or less: over, or never begun
    Maybe<ShopProduct> Product() const;
    bool IsBought() const;
    // Whether a shop may list this product: everything but a pack that is over.
    bool MayList(const ShopProduct& product);

private:
    std::string Key() const;
    Maybe<DateTime> Deadline() const;
    Parts _parts;
};

}  // namespace Vandrel::Store
