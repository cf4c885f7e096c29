#pragma once

#include "foundation/event.h"

namespace Vandrel::Analytics {

// From now on analytics and crash reports speak of this player.
class AccountEvent final : public Event {
public:
    explicit AccountEvent(std::string accountId) : Event("login"), AccountId(std::move(accountId)) {}
    const std::string AccountId;
};

}  // namespace Vandrel::Analytics
