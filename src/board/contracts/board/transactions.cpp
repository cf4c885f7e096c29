#include "board/transactions.h"

namespace Vandrel::Board {
namespace {

using Economy::KvrResource;
using Economy::PowerUpId;

template <class T>
T ByPowerUp(PowerUpId powerUp, T bomb, T magicAnswer, T otherwise) {
    if (powerUp == PowerUpId::Bomb) return bomb;
    return powerUp == PowerUpId::MagicAnswer ? magicAnswer : otherwise;
}

[[noreturn]] void Refuse() { throw std::invalid_argument("Source power up id"); }

}  // namespace

const char* NameOf(SpentSource source) {
    static constexpr const char* names[] = {"Unknown",     "SecondChance", "HoleSecondChance", "TrapShield",
                                            "DoubleValue", "Bomb",         "MagicAnswer",      "TopicSelection"};
    const auto index = static_cast<std::size_t>(source);
    return index < std::size(names) ? names[index] : names[0];
}

SpentSource EconomyParser::ToSpentSource(PowerUpId powerUp) {
    return ByPowerUp(powerUp, SpentSource::Bomb, SpentSource::MagicAnswer, SpentSource::Unknown);
}
ResourceTransactionEvent EconomyParser::UsePowerUpToTransactionEventSource(PowerUpId powerUp) {
    return ByPowerUp(powerUp, ResourceTransactionEvent::UseBomb, ResourceTransactionEvent::UseMagicAnswer, ResourceTransactionEvent::Unknown);
}
ResourceTransactionEvent EconomyParser::PayPowerUpToTransactionEventSource(PowerUpId powerUp) {
    return ByPowerUp(powerUp, ResourceTransactionEvent::PayBomb, ResourceTransactionEvent::PayMagicAnswer, ResourceTransactionEvent::Unknown);
}
ResourceType EconomyParser::ToResourceType(PowerUpId powerUp) {
    if (powerUp != PowerUpId::Bomb && powerUp != PowerUpId::MagicAnswer) Refuse();
    return ByPowerUp(powerUp, ResourceType::bombPowerUp, ResourceType::rightAnswerPowerUp, ResourceType::coins);
}
KvrResource EconomyParser::ToKvrResourceType(PowerUpId powerUp) { return ToKvrResourceType(ToResourceType(powerUp)); }
KvrResource EconomyParser::ToKvrResourceType(ResourceType resource) {
    switch (resource) {
        case ResourceType::coins: return KvrResource::coins;
        case ResourceType::bombPowerUp: return KvrResource::bombPowerUp;
        case ResourceType::rightAnswerPowerUp: return KvrResource::rightAnswerPowerUp;
        default: Refuse();
    }
}

}  // namespace Vandrel::Board
