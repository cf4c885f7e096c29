#include "features/lucky_spin/wheel.h"

namespace Vandrel::Server {

PrizeWheel::PrizeWheel(const JsonValue& data) {
    std::int64_t chances = 0;
    for (const JsonValue& row : data.At("slots").Items()) {
        const JsonValue& prize = row.At("prize");
        if (prize.Size() != 1) throw std::runtime_error("Server/lucky_spin.json: each slot has one prize");
        _slots.push_back({ResourceNamed(prize.Members()[0].key), prize.Members()[0].value.AsInteger(), row.Integer("chance")});
        if (_slots.back().amount < 1 || _slots.back().chance < 0)
            throw std::runtime_error("Server/lucky_spin.json: no amount is below 1, no chance below 0");
        chances += _slots.back().chance;
    }
    if (_slots.size() != 10 || chances != 100) throw std::runtime_error("Server/lucky_spin.json: ten slots share a hundred chances");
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
