#pragma once

#include "foundation/event.h"

namespace Vandrel::Economy {

class RewardClaimedEvent final : public Event {
public:
    explicit RewardClaimedEvent(std::string referral) : Referral(std::move(referral)) {}
    const std::string Referral;
};

// Coins were put into the player's purse: the wallet on the screen counts them up.
class RewardCallbackEvent final : public Event {
public:
    RewardCallbackEvent(std::int64_t currentCoins, std::int64_t amountToDeposit) : currentCoins(currentCoins), amountToDeposit(amountToDeposit) {}
    const std::int64_t currentCoins, amountToDeposit;
};

}  // namespace Vandrel::Economy
