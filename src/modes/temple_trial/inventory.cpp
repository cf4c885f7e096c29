#include "temple_trial/inventory.h"

namespace Vandrel::Modes::TempleTrial {
namespace {

constexpr const char* coins = "coins";
constexpr const char* referral = "TempleTrial";

const char* NameOf(SpentSource source) {
    switch (source) {
        case SpentSource::Bomb: return "Bomb";
        case SpentSource::MagicAnswer: return "MagicAnswer";
        case SpentSource::PayReveal: return "PayReveal";
        case SpentSource::AnotherChance: return "AnotherChance";
    }
    throw std::out_of_range("source");
}

}  // namespace

Observable<std::int64_t> InventoryService::GetCurrentAmount(const std::string& resource) {
    return _resources->GetUserResources().TakeOne().Select(
        [resource](const std::vector<Economy::QlvUserResource>& all) { return Economy::FindResource(all, resource).Amount; });
}

Observable<bool> InventoryService::Subtract(const std::string& resource, int amount, SpentSource source) {
    return GetCurrentAmount(resource).SelectMany([resources = _resources, resource, amount, source](std::int64_t has) {
        if (has < amount) return Observable<bool>::Return(false);
        return resources->Apply({{{{resource, amount, {}}}, Economy::ResourceEventOperation::Decrement, NameOf(source), referral}})
            .Take(1)
            .Select([] { return true; });
    });
}

void InventoryService::AddReward(int amount) {
    _resources->ModifyResource({{{coins, amount, {}}}, Economy::ResourceEventOperation::Increment, "LevelReward", referral});
}

Observable<bool> InventoryService::ConsumePowerUp(Economy::PowerUpId powerUp, int priceInCoins) {
    const SpentSource source = powerUp == Economy::PowerUpId::Bomb ? SpentSource::Bomb : SpentSource::MagicAnswer;
    return Subtract(Economy::ToResourceId(powerUp), 1, source).SelectMany([self = *this, source, priceInCoins](bool hadOne) mutable {
        return hadOne ? Observable<bool>::Return(true) : self.Subtract(coins, priceInCoins, source);
    });
}

}  // namespace Vandrel::Modes::TempleTrial
