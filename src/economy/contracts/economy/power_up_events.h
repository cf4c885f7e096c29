#pragma once

#include "economy/power_up.h"
#include "foundation/event.h"
#include "foundation/event_parameters.h"

namespace Vandrel::Economy {

// The stock of a power-up is another one now; its buttons show it.
class PowerUpStockChangeEvent final : public Event {
public:
    PowerUpStockChangeEvent(Economy::PowerUpId powerUpId, int stock) : PowerUpId(powerUpId), Stock(stock) {}
    const Economy::PowerUpId PowerUpId;
    const int Stock;
};
class PowerUpExecutedEvent final : public Event {
public:
    PowerUpExecutedEvent(PowerUpId powerUp, int cost)
        : Event("POWER_UP_EXECUTED", {{"powerUp", NameOf(powerUp)}, {"cost", cost}}), PowerUp(powerUp), Cost(cost) {}
    const PowerUpId PowerUp;
    const int Cost;  // coins
};

}  // namespace Vandrel::Economy
