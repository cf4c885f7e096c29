#pragma once

#include "purchases/purchase_service.h"

namespace Vandrel::Economy {
class IUserResources;
}

namespace Vandrel::Store {

struct Sale {
    std::string BarCode;
    std::string Source, Referral;         // for the statistics
    bool Thanks = true;                   // false: whoever sells it celebrates by itself
    std::vector<ProductItem> Shown = {};  // in the question, where the catalogue doesn't say what is in it
    bool Once = false;                    // this source has one of it, whatever the catalogue says
};

// Where everything is paid, from all screens: asks before it takes money, shows that it takes a moment, and says thanks or why
// not. One after the other.
class Till {
public:
    struct Parts {
        std::shared_ptr<PurchaseService> purchases;
        std::shared_ptr<Economy::IUserResources> resources;
        std::function<Observable<bool>(const ShopProduct&)> ask;
        std::function<std::function<void()>()> wait;  // shows it; what it returns takes it away again
        std::function<Observable<Unit>(const ShopProduct&)> thank;
        std::function<void()> comesLater;  // paid, but there is no connection
        std::function<void(const std::exception_ptr&, const Sale&)> fail;
        std::function<void()> notEnoughCoins;
        std::function<void(const ShopProduct&, const std::string& referral, const std::string& reason)> notSold;
    };
    explicit Till(Parts parts) : _parts(std::move(parts)) {}

    // What was bought, once it's the player's and the thanks have been taken; Nothing: it wasn't, and the player knows why.
    // A sale that has begun goes on, even if nobody waits for it any more.
    Observable<Maybe<ShopResources>> Run(const Sale& sale);

private:
    struct Deal;
    Observable<Unit> ForMoney(const std::shared_ptr<Deal>& deal);
    Observable<Unit> ForCoins(const std::shared_ptr<Deal>& deal);

    Parts _parts;
    bool _busy = false;
    Lifetime _life;
};

}  // namespace Vandrel::Store
