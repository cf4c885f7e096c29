#include "economy/lives.h"

namespace Vandrel::Economy {

UserLive::UserLive(std::shared_ptr<IClock> clock, int quantity, int maxQuantity, int chargeTimeInSeconds, DateTime chargeTime)
    : _maxQuantity(maxQuantity), _chargeTimeInSeconds(std::max(chargeTimeInSeconds, 1)), _quantity(quantity), _chargeTime(chargeTime),
      _clock(std::move(clock)) {
    if (_quantity < _maxQuantity && !IsCharging()) StartCharging();
}

void UserLive::StartCharging() { _chargeTime = _clock->Now().AddSeconds(_chargeTimeInSeconds); }

bool UserLive::CanCharge() const { return IsCharging() && _clock->Now() > _chargeTime; }

// The next deadline keeps the pace of the first one: it doesn't start anew from now.
void UserLive::UpdateState() {
    if (_quantity >= _maxQuantity || !CanCharge()) return;
    const std::int64_t interval = _chargeTimeInSeconds * TimeSpan::TicksPerSecond;
    const std::int64_t gained = (_clock->Now() - _chargeTime).Ticks() / interval + 1;
    _quantity = static_cast<int>(std::min<std::int64_t>(_maxQuantity, _quantity + gained));
    _chargeTime = _quantity < _maxQuantity ? _chargeTime + TimeSpan(gained * interval) : DateTime();
}

int UserLive::Quantity() {
    UpdateState();
    return _quantity;
}
DateTime UserLive::ChargeTime() {
    UpdateState();
    return _chargeTime;
}

void UserLive::Consume() {
    if (_quantity < 1) throw NotEnoughLivesException("User has zero lives");
    --_quantity;
    if (!IsCharging()) StartCharging();
}

}  // namespace Vandrel::Economy
