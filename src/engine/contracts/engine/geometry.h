#pragma once

namespace Vandrel {

// Stage units: y up; the stage is 2048 high, or more in tall windows. World units: the middle of the stage is 0,0 and 10 are 2048 of the stage.
struct Vec2 {
    float x = 0, y = 0;
    bool operator==(const Vec2&) const = default;
    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    Vec2 operator*(float f) const { return {x * f, y * f}; }
    Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    Vec2 operator-() const { return {-x, -y}; }
    float Length() const { return std::sqrt(x * x + y * y); }
    static Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
};

// Left, bottom, right, top distances.
struct Edges {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const Edges&) const = default;
};

struct Area {  // min is the lower left corner
    Vec2 min, size;
    bool operator==(const Area&) const = default;
    Vec2 Max() const { return min + size; }
    Vec2 Centre() const { return min + size * 0.5f; }
    bool Contains(Vec2 p) const { return p.x >= min.x && p.y >= min.y && p.x < min.x + size.x && p.y < min.y + size.y; }
};

struct Colour {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    bool operator==(const Colour&) const = default;
    Colour WithAlpha(float alpha) const;
    static Colour Lerp(Colour from, Colour to, float t);
    static Colour FromHex(std::string_view hex);  // "55D02F" or "55D02F80"; throws on anything else
};

// Maps (x, y) to (a x + c y + tx, b x + d y + ty).
struct Matrix {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    Matrix operator*(const Matrix& inner) const;  // first inner, then this
    Matrix Inverse() const;                       // of a flattened matrix: all zero
};

}  // namespace Vandrel
