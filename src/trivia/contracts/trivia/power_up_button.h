#pragma once

#include "economy/power_up.h"
#include "engine/component.h"

namespace Vandrel {
class Text;
}

namespace Vandrel::Trivia {

// How many of a power-up the player has, or what one costs.
class PowerUpButtonView final : public Component {
public:
    void SetUp(Economy::PowerUpId powerUpId, int priceInCoins, std::int64_t currentStock);
    void ShowUpdate(std::int64_t currentStock);
    Economy::PowerUpId PowerUp() const { return _powerUpId; }

private:
    Ref<SceneObject> _coins = Field("coins", &_coins);
    Ref<Text> _label = Field("label", &_label);
    Economy::PowerUpId _powerUpId = Economy::PowerUpId::Bomb;
    int _priceInCoins = 0;
};

}  // namespace Vandrel::Trivia
