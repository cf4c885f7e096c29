#include "engine/tour.h"
#include "graphics/drawing.h"

namespace Vandrel {

// like PICTURE [MOST]: the screen looks as it does in a PNG, whose size it is drawn in for that. Both are compared in
// squares of 8 pixels, so that the edges of letters don't matter; MOST is the largest difference of a square's colour
// that may be, 32 of 255 unless given.
void RegisterLikeness() {
    Tour::AddCommand("like", [](const std::vector<std::string>& words) {
        if (words.size() < 2) throw std::runtime_error("like needs a picture");
        const float most = words.size() > 2 ? std::stof(words[2]) : 32;
        const Drawing::Difference worst = Drawing::Unlike(words[1]);
        if (worst.amount > most)
            throw std::runtime_error("differs by " + std::to_string(int(worst.amount)) + " at " + std::to_string(worst.x) + "," +
                                     std::to_string(worst.y));
        return true;
    });
}

}  // namespace Vandrel
