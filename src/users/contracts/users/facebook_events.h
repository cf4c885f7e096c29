#pragma once

#include "foundation/event.h"

namespace Vandrel::Users {

class FacebookSdkLoggedInEvent final : public Event {};
class FacebookSdkLoggedOutEvent final : public Event {};  // the game did it, because it may not track the player

}  // namespace Vandrel::Users
