#include "economy/user_resources.h"

#include "economy/power_up.h"

namespace Vandrel::Economy {
namespace {

bool SameName(const std::string& a, const std::string& b) {
    const auto same = [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); };
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), same);
}

}  // namespace

QlvUserResource FindResource(const std::vector<QlvUserResource>& resources, const std::string& name) {
    for (const QlvUserResource& resource : resources)
        if (SameName(resource.Name, name)) return resource;
    return {name, 0, Nothing};
}

const char* NameOf(PowerUpId powerUp) { return powerUp == PowerUpId::Bomb ? "Bomb" : "MagicAnswer"; }
const char* ToResourceId(PowerUpId powerUp) { return powerUp == PowerUpId::Bomb ? "bombPowerUp" : "rightAnswerPowerUp"; }

}  // namespace Vandrel::Economy
