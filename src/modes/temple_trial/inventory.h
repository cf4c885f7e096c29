#pragma once

#include "economy/power_up.h"
#include "economy/user_resources.h"

namespace Vandrel::Modes::TempleTrial {

enum class SpentSource { Bomb, MagicAnswer, PayReveal, AnotherChance };

// The player's coins and power-ups as the mode spends and earns them.
class InventoryService {
public:
    explicit InventoryService(std::shared_ptr<Economy::IUserResources> resources) : _resources(std::move(resources)) {}

    Observable<std::int64_t> GetCurrentAmount(const std::string& resource);
    // True once it is paid; false: there isn't enough. An error, or nobody waiting any more: nothing is taken.
    Observable<bool> Subtract(const std::string& resource, int amount, SpentSource source);
    void AddReward(int coins);  // kept until the server has it, also after a kill
    // From stock, else with coins.
    Observable<bool> ConsumePowerUp(Economy::PowerUpId powerUp, int priceInCoins);
    Observable<Unit> Changed() const { return _resources->OnUserResourcesRead().AsUnit(); }

private:
    std::shared_ptr<Economy::IUserResources> _resources;
};

}  // namespace Vandrel::Modes::TempleTrial
