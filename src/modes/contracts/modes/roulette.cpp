#include "modes/roulette.h"

namespace Vandrel::Modes::Roulettes {

const char* NameOf(RouletteSlot slot) {
    constexpr const char* names[] = {"Crown", "Geography", "Science", "History", "Sports", "Art", "Entertainment"};
    return names[static_cast<int>(slot)];
}

}  // namespace Vandrel::Modes::Roulettes
