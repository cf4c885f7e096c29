#include "engine/geometry.h"

namespace Vandrel {

Colour Colour::WithAlpha(float alpha) const {
    Colour changed = *this;
    changed.a = std::uint8_t(std::lround(std::clamp(alpha, 0.0f, 1.0f) * 255));
    return changed;
}

Colour Colour::Lerp(Colour from, Colour to, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    const auto mix = [t](std::uint8_t a, std::uint8_t b) { return std::uint8_t(std::lround(a + (b - a) * t)); };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

Colour Colour::FromHex(std::string_view hex) {
    std::uint32_t value = 0;
    for (char c : hex) {
        const int digit = c >= '0' && c <= '9' ? c - '0' : c >= 'a' && c <= 'f' ? c - 'a' + 10 : c >= 'A' && c <= 'F' ? c - 'A' + 10 : -1;
        if (digit < 0) throw std::invalid_argument("'" + std::string(hex) + "' is no colour");
        value = value << 4 | std::uint32_t(digit);
    }
    if (hex.size() == 6) value = value << 8 | 0xFF;
    else if (hex.size() != 8) throw std::invalid_argument("'" + std::string(hex) + "' is no colour: six or eight hex digits");
    return {std::uint8_t(value >> 24), std::uint8_t(value >> 16), std::uint8_t(value >> 8), std::uint8_t(value)};
}

Matrix Matrix::operator*(const Matrix& in) const {
    return {a * in.a + c * in.b, b * in.a + d * in.b,        a * in.c + c * in.d,
            b * in.c + d * in.d, a * in.tx + c * in.ty + tx, b * in.tx + d * in.ty + ty};
}

Matrix Matrix::Inverse() const {
    const float det = a * d - b * c;
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    const float f = 1 / det;
    return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
}

}  // namespace Vandrel
