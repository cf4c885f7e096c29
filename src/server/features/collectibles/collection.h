#pragma once

#include "core/feature.h"

namespace Vandrel::Server {

// What a player has been given to keep: pawns ("pawn_gull"), frames ("frame_rope") and wheels ("roulette-Candy"). Every
// feature that hands some out does it here.
class Collection {
public:
    struct Item {
        std::string id;
        std::int64_t since = 0;  // tick
    };

    explicit Collection(Call& call) : _call(call) {}

    void Give(const std::string& item);       // for good; one that the player has already stays as it is
    std::vector<Item> All() const;            // in the order in which they came
    std::vector<std::string> Wheels() const;  // by the names that the catalogue of wheels has for them: "Candy"

    // What any player wears, by type ("pawn", "frame"): the plain one until they choose another.
    std::string Worn(const std::string& user, const std::string& type) const;
    void Wear(const std::string& item, const std::string& type);

private:
    Call& _call;
};

}  // namespace Vandrel::Server
