#pragma once

#include "foundation/accessor.h"
#include "foundation/event.h"

namespace Vandrel::Store {

// Asks for the mini shop; only the board's screen hears it. Others use INotEnoughCoins.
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

// For whoever can't pay, on any screen.
class INotEnoughCoins {
public:
    virtual ~INotEnoughCoins() = default;
    // Opens the mini shop, or says so where there is none. One item when the player is back, with what was bought.
    virtual Observable<ShopResources> Execute(const std::string& referral) = 0;
};

}  // namespace Vandrel::Store

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Store::IMiniShopNavigator> MiniShopNavigator{"ServiceProvider.MiniShopNavigator"};
inline constexpr Accessor<Store::INotEnoughCoins> NotEnoughCoins{"ServiceProvider.NotEnoughCoins"};
}  // namespace Vandrel::ServiceProvider
