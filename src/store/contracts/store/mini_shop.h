#pragma once

#include "foundation/event.h"
#include "shell/accessor.h"

namespace Vandrel::Store {

// Asks for the mini shop: whoever is short of something publishes it, the board's screen opens the shop.
class ShowMiniShopEvent final : public Event {
public:
    explicit ShowMiniShopEvent(std::string referral) : Referral(std::move(referral)) {}
    const std::string Referral;
};

// What was bought, by resource; empty: nothing.
using ShopResources = std::map<std::string, int>;

class IMiniShopNavigator {
public:
    virtual ~IMiniShopNavigator() = default;
    virtual Observable<ShopResources> ShowMiniShop(const std::string& referral) = 0;  // one item, when it closes
};

}  // namespace Vandrel::Store

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Store::IMiniShopNavigator> MiniShopNavigator{"ServiceProvider.MiniShopNavigator"};
}
