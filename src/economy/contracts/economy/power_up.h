#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Economy {

enum class PowerUpId { Bomb = 0, MagicAnswer = 1 };

const char* NameOf(PowerUpId powerUp);        // "Bomb", "MagicAnswer"
const char* ToResourceId(PowerUpId powerUp);  // the stock that it comes from: "bombPowerUp", "rightAnswerPowerUp"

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
