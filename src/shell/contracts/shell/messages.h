#pragma once

#include "streams/broker.h"

namespace Vandrel::Shell {

// A resource or item with its amount.
struct Reward {
    std::string Type;
    int Amount = 0;
    bool operator==(const Reward&) const = default;
};

// Messages between features, through MessageBroker::Default().
struct OnShowVideoRewardEvent {};
struct OnEndVideoRewardEvent {};
struct BoardLoadedEvent {};
struct GameplayLoadedEvent {};
struct OnEnterHexLevelEvent {};
struct PlayerReadyEvent {};  // all that the player needs is loaded; the home screen comes next

// The player's coins, lives, or name, picture and frame are others now: who shows them does so anew.
struct CoinsChanged {};
struct LivesChanged {};
struct AccountChanged {};

}  // namespace Vandrel::Shell
