#include "hex/coordinates.h"

#include <charconv>

#include "foundation/json_record.h"

namespace Vandrel::Hex {

std::array<Coordinates, 6> Coordinates::Neighbours() const {
    const int below = HasColumnEven() ? -1 : 0;  // of the lower neighbour in the next column
    return {*this + Coordinates{0, 1},         *this + Coordinates{0, -1},     *this + Coordinates{-1, below + 1},
            *this + Coordinates{1, below + 1}, *this + Coordinates{-1, below}, *this + Coordinates{1, below}};
}

void Coordinates::Fields(JsonFields& f) { f("X", X)("Y", Y); }

std::string Coordinates::ToString() const { return "(" + std::to_string(X) + "," + std::to_string(Y) + ")"; }

Coordinates Coordinates::FromString(const std::string& text) {
    Coordinates read;
    const char* const end = text.data() + text.size();
    if (text.starts_with('(')) {
        const auto x = std::from_chars(text.data() + 1, end, read.X);
        if (x.ec == std::errc() && x.ptr != end && *x.ptr == ',') {
            const auto y = std::from_chars(x.ptr + 1, end, read.Y);
            if (y.ec == std::errc() && y.ptr + 1 == end && *y.ptr == ')') return read;
        }
    }
    throw std::invalid_argument("no coordinates: '" + text + "'");
}

}  // namespace Vandrel::Hex
