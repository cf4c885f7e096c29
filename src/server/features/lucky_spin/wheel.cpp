#include "features/lucky_spin/wheel.h"

namespace Vandrel::Server {

PrizeWheel::PrizeWheel(const JsonValue& data) {
    std::int64_t chances = 0;
    for (const JsonValue& row : data.At("slots").Items()) {
        const std::vector<Change> prize = ThingsIn(row.At("prize"));
        if (prize.size() != 1) throw row.Wrong("each slot has one prize");
        _slots.push_back({prize[0].resource, prize[0].amount, row.Integer("chance")});
        if (_slots.back().chance < 0) throw row.Wrong("no chance is below 0");
        chances += _slots.back().chance;
    }
    if (_slots.size() != 10 || chances != 100) throw data.At("slots").Wrong("ten slots share a hundred chances");
}

std::size_t PrizeWheel::Draw(std::mt19937& chance) const {
    std::int64_t left = std::uniform_int_distribution<std::int64_t>(0, 99)(chance);
    std::size_t slot = 0;
    while (left >= _slots[slot].chance) left -= _slots[slot++].chance;
    return slot;
}

std::size_t PrizeWheel::Find(const std::string& amount) const {
    for (std::size_t slot = 0; slot < _slots.size(); ++slot) {
        if (std::to_string(_slots[slot].amount) == amount) return slot;
    }
    throw BadInput("the wheel has no slot with " + amount);
}

}  // namespace Vandrel::Server
