#include "economy/user_resources.h"

#include "economy/power_up.h"
#include "foundation/collections.h"

namespace Vandrel::Economy {

QlvUserResource FindResource(const std::vector<QlvUserResource>& resources, const std::string& name) {
    for (const QlvUserResource& resource : resources)
        if (SameIgnoringCase(resource.Name, name)) return resource;
    return {name, 0, Nothing};
}

const char* NameOf(PowerUpId powerUp) { return powerUp == PowerUpId::Bomb ? "Bomb" : "MagicAnswer"; }
const char* ToResourceId(PowerUpId powerUp) { return powerUp == PowerUpId::Bomb ? "bombPowerUp" : "rightAnswerPowerUp"; }

}  // namespace Vandrel::Economy
