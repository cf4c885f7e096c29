#include "power_ups/consume_power_up.h"

#include "board/game_events.h"
#include "economy/power_up_events.h"
#include "engine/log.h"

namespace Vandrel::Economy {

Observable<bool> PowerUpPayment::Execute(PowerUpId powerUp, const std::string& questionId, const std::string& referral) {
    const Price price = PriceOf(powerUp);
    return _resources->GetUserResources()
        .Take(1)
        .SelectMany([=, this](const std::vector<QlvUserResource>& resources) {
            const std::int64_t owned = FindResource(resources, price.resource).Amount;
            if (owned < price.amount) return _next ? _next->Execute(powerUp, questionId, referral) : Observable<bool>::Return(false);
            _resources->ModifyResource({{{price.resource, price.amount, Nothing}}, ResourceEventOperation::Decrement, NameOf(powerUp), referral});
            try {
                _notifyEvent->Execute(_game.used(powerUp, questionId, referral, price.coins));
            } catch (const std::exception& error) {  // paid is paid, whether or not it can be told
                Log(Severity::Error, std::string("power-up not tracked: ") + error.what());
            }
            _notifyEvent->Execute(Changed(powerUp, owned - price.amount));
            return Observable<bool>::Return(true);
        })
        .BoundTo(_life);
}

EventPtr ConsumePowerUpWithStock::Changed(PowerUpId powerUp, std::int64_t left) const {
    return std::make_shared<const PowerUpStockChangeEvent>(powerUp, static_cast<int>(left));
}

PowerUpPayment::Price ConsumePowerUpWithCoins::PriceOf(PowerUpId powerUp) const {
    const int price = _game.price(powerUp);
    return {"coins", price, price};
}
EventPtr ConsumePowerUpWithCoins::Changed(PowerUpId, std::int64_t left) const { return std::make_shared<const Board::CoinsChangeEvent>(left); }

}  // namespace Vandrel::Economy
