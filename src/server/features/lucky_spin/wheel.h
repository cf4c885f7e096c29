#pragma once

#include "core/feature.h"

namespace Vandrel::Server {

// Server/lucky_spin.json: what is on the wheel, and how often it comes.
class PrizeWheel {
public:
    struct Slot {
        Resource resource;
        std::int64_t amount;
        std::int64_t chance;  // in a hundred
    };

    explicit PrizeWheel(const JsonValue& data);

    const std::vector<Slot>& Slots() const { return _slots; }
    std::size_t Draw(std::mt19937& chance) const;  // a slot's place
    std::size_t Find(const std::string& amount) const;

private:
    std::vector<Slot> _slots;
};

}  // namespace Vandrel::Server
