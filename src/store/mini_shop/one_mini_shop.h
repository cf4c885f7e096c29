#pragma once

#include "store/mini_shop.h"
#include "streams/subject.h"

namespace Vandrel::Store {

// Several may ask for the mini shop at once, but there is one: who asks while it is open gets the answer of that one.
class OneMiniShop final : public IMiniShopNavigator {
public:
    explicit OneMiniShop(std::shared_ptr<IMiniShopNavigator> shop) : _shop(std::move(shop)) {}
    Observable<ShopResources> ShowMiniShop(const std::string& referral) override;

private:
    std::shared_ptr<IMiniShopNavigator> _shop;
    Maybe<ReplaySubject<ShopResources>> _open;  // its answer
    Lifetime _life;
};

}  // namespace Vandrel::Store
