#pragma once

#include "foundation/event.h"
#include "shell/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Economy {

enum class PowerUpId { Bomb = 0, MagicAnswer = 1 };

const char* NameOf(PowerUpId powerUp);        // "Bomb", "MagicAnswer"
const char* ToResourceId(PowerUpId powerUp);  // the stock that it comes from: "bombPowerUp", "rightAnswerPowerUp"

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

// Pays for a power-up from stock, else with coins; false: neither was enough.
class IConsumePowerUp {
public:
    virtual ~IConsumePowerUp() = default;
    virtual void SetNext(std::shared_ptr<IConsumePowerUp> next) = 0;
    virtual Observable<bool> Execute(PowerUpId powerUp, const std::string& questionId, const std::string& referral) = 0;
};

}  // namespace Vandrel::Economy

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Economy::IConsumePowerUp> ConsumePowerUp{"ServiceProvider.ConsumePowerUp"};
}
