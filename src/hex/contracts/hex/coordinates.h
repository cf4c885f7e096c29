#pragma once

#include <array>
#include <compare>

namespace Vandrel {
class JsonFields;
}

namespace Vandrel::Hex {

// A place on a map of hexagons: column and row, both from 0, upwards. Odd columns stand half a tile higher.
struct Coordinates {
    int X = 0, Y = 0;

    static constexpr Coordinates Invalid() { return {-100, -100}; }
    bool IsInvalid() const { return *this == Invalid(); }
    bool HasColumnEven() const { return (X & 1) == 0; }
    // Up, down, up-left, up-right, down-left, down-right, whether there is a map or not.
    std::array<Coordinates, 6> Neighbours() const;
    std::string ToString() const;                            // "(3,4)"
    static Coordinates FromString(const std::string& text);  // throws std::invalid_argument
    void Fields(JsonFields& f);

    Coordinates operator+(Coordinates o) const { return {X + o.X, Y + o.Y}; }
    auto operator<=>(const Coordinates&) const = default;
};

}  // namespace Vandrel::Hex
