#pragma once

#include "economy/user_resources.h"
#include "foundation/event.h"
#include "logged_in_player.h"

namespace Vandrel::Economy {

// A player with the economy, as the program joins it.
struct Player : LoggedInPlayer {
    Player();
    std::vector<std::string> told;  // what analytics heard: "ecn_currency_spent coins 100 extra_life"
};

}  // namespace Vandrel::Economy
