#pragma once

#include "foundation/accessor.h"

namespace Vandrel::Board {

// What may open over the board without having been asked for, the most important first.
enum class Unasked { Privacy, Idol, Notice, Offer };

// Gives it its turn. Each time the board has come to rest (a level is over, the player is back from elsewhere or in the
// game) and nothing lies over it, the first that is due opens; the others wait until it comes to rest again.
//
//     ServiceProvider::AtRest()->Add(Board::Unasked::Idol, [idols] { return idols->HasFoundOne(); }, [idols] { idols->Show(); });
//
// Once, in a step of the start: it holds for every player and every board. `isDue` answers from what is known by then.
class AtRest {
public:
    void Add(Unasked what, std::function<bool()> isDue, std::function<void()> open) { _all.emplace(what, One{std::move(isDue), std::move(open)}); }
    void GiveTurn() const {  // for the board alone
        for (const auto& [what, one] : _all)
            if (one.isDue()) return one.open();
    }

private:
    struct One {
        std::function<bool()> isDue;
        std::function<void()> open;
    };
    std::multimap<Unasked, One> _all;
};

}  // namespace Vandrel::Board

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Board::AtRest> AtRest{"ServiceProvider.AtRest"};
}
