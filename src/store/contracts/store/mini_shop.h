#pragma once

#include "foundation/event.h"

namespace Vandrel::Store {

// Asks for the mini shop: whoever is short of something publishes it, the board's screen opens the shop.
class ShowMiniShopEvent final : public Event {
public:
    explicit ShowMiniShopEvent(std::string referral) : Referral(std::move(referral)) {}
    const std::string Referral;
};

}  // namespace Vandrel::Store
