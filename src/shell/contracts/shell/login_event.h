#pragma once

#include "users/user.h"

namespace Vandrel::Shell {

// On the bus after each login, when the session already has the new player.
struct OnUserLoginEvent {
    Users::User User;
};

}  // namespace Vandrel::Shell
