#pragma once

#include "engine/geometry.h"
#include "graphics/pixel_memory.h"

namespace Vandrel {

// A picture in memory: blue, green, red, alpha in each word from the lowest byte; colours multiplied by their alpha.
struct Bitmap {
    int width = 0, height = 0;
    bool opaque = false;
    std::uint64_t serial = 0;  // no two pictures have the same
    std::vector<std::uint32_t, PixelAllocator<std::uint32_t>> px;

    Bitmap() = default;
    Bitmap(int w, int h);
    std::size_t Bytes() const { return px.size() * 4; }
    void FindOpaque();
};

// Pixels, y down; the lower right is not included.
struct PixelArea {
    int x0 = 0, y0 = 0, x1 = 0, y1 = 0;
    bool operator==(const PixelArea&) const = default;
    bool Empty() const { return x0 >= x1 || y0 >= y1; }
    long Count() const { return Empty() ? 0 : long(x1 - x0) * (y1 - y0); }
    PixelArea Within(const PixelArea& o) const { return {std::max(x0, o.x0), std::max(y0, o.y0), std::min(x1, o.x1), std::min(y1, o.y1)}; }
    PixelArea With(const PixelArea& o) const {
        if (Empty()) return o;
        if (o.Empty()) return *this;
        return {std::min(x0, o.x0), std::min(y0, o.y0), std::max(x1, o.x1), std::max(y1, o.y1)};
    }
    bool Holds(const PixelArea& o) const { return o.Empty() || (x0 <= o.x0 && y0 <= o.y0 && x1 >= o.x1 && y1 >= o.y1); }
};

struct PixelSurface {
    std::uint32_t* px = nullptr;
    int width = 0, height = 0;
};

// What is cut away besides the clip area, all with soft edges, in pixels.
struct RoundClip {
    float x0 = 0, y0 = 0, x1 = 0, y1 = 0, radius = 0;
    bool operator==(const RoundClip&) const = default;
};
// A half plane: what has a x + b y + c > 0 stays.
struct HalfPlane {
    float a = 0, b = 0, c = 1;
    bool operator==(const HalfPlane&) const = default;
};
struct Cut {
    std::array<HalfPlane, 2> planes;
    bool any = false;  // in one of the planes is enough
    bool operator==(const Cut&) const = default;
};

// Red, green and blue of a pixel from its own, and its alpha for what is added: a row each.
struct ColourMix {
    std::array<std::array<float, 4>, 3> rows;
    bool operator==(const ColourMix&) const = default;
};

struct PaintStyle {
    std::uint8_t grey = 0, flash = 0;
    const ColourMix* mix = nullptr;
    const RoundClip* round = nullptr;
    const Cut* cut = nullptr;
};

// A corner: pixels on the surface, pixels of the picture, a colour that the picture is multiplied with.
struct QuadCorner {
    Vec2 at, texel;
    Colour colour;
};

class Raster {
public:
    // Corners in the order lower left, upper left, upper right, lower right. Without a picture: the colours alone.
    // `soft`: the outer edges are smoothed.
    static void Quad(const PixelSurface& to, const PixelArea& clip, const Bitmap* picture, const std::array<QuadCorner, 4>& corners,
                     const PaintStyle& style, bool soft = true);
    // Triangles that meet without seams; they are painted as one thing.
    static void Triangles(const PixelSurface& to, const PixelArea& clip, const Bitmap* picture, const std::vector<QuadCorner>& corners,
                          const std::vector<int>& triangles, const PaintStyle& style);
    static PixelArea Bounds(const QuadCorner* corners, std::size_t count);
};

}  // namespace Vandrel
