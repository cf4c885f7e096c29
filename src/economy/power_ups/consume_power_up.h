#pragma once

#include "economy/power_up.h"
#include "economy/user_resources.h"
#include "foundation/event.h"

namespace Vandrel::Economy {

// What paying asks of the game at hand, each time anew: boards come and go.
struct PowerUpGame {
    std::function<int(PowerUpId powerUp)> price;  // coins
    std::function<EventPtr(PowerUpId powerUp, const std::string& questionId, const std::string& referral, int coins)> used;
};

// One way to pay for a power-up; who can't asks the next one.
class PowerUpPayment : public IConsumePowerUp {
public:
    PowerUpPayment(PowerUpGame game, std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<IUserResources> resources)
        : _game(std::move(game)), _notifyEvent(std::move(notifyEvent)), _resources(std::move(resources)) {}
    void SetNext(std::shared_ptr<IConsumePowerUp> next) override { _next = std::move(next); }
    Observable<bool> Execute(PowerUpId powerUp, const std::string& questionId, const std::string& referral) override;

protected:
    struct Price {
        std::string resource;
        int amount;
        int coins;  // as analytics hears it
    };
    virtual Price PriceOf(PowerUpId powerUp) const = 0;
    virtual EventPtr Changed(PowerUpId powerUp, std::int64_t left) const = 0;
    PowerUpGame _game;

private:
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<IUserResources> _resources;
    std::shared_ptr<IConsumePowerUp> _next;
    Lifetime _life;
};

class ConsumePowerUpWithStock final : public PowerUpPayment {
public:
    using PowerUpPayment::PowerUpPayment;

private:
    Price PriceOf(PowerUpId powerUp) const override { return {ToResourceId(powerUp), 1, 0}; }
    EventPtr Changed(PowerUpId powerUp, std::int64_t left) const override;
};
class ConsumePowerUpWithCoins final : public PowerUpPayment {
public:
    using PowerUpPayment::PowerUpPayment;

private:
    Price PriceOf(PowerUpId powerUp) const override;
    EventPtr Changed(PowerUpId powerUp, std::int64_t left) const override;
};

}  // namespace Vandrel::Economy
