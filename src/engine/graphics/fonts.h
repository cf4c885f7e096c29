#pragma once

#include "graphics/raster.h"

namespace Vandrel {

// How letters are drawn: grown by `weight` (in sizes of the text, both edges together), and with a ring under them.
struct Lettering {
    float weight = 0;
    bool ring = false;
    bool operator==(const Lettering&) const = default;
};

// One letter, placed by its font: numbers in sizes of the text.
struct ShapedGlyph {
    int font = 0;
    std::uint32_t glyph = 0;
    float advance = 0;
    Vec2 offset;
    int byte = 0;  // where its letter begins in the text
};

// A drawn letter in the atlas.
struct AtlasGlyph {
    int x = 0, y = 0, width = 0, height = 0;  // in the atlas; width 0: nothing to draw (a space)
    int left = 0, top = 0;                    // from the pen to the upper left corner, y down
    bool coloured = false;                    // an emoji: keeps its own colours
};

// The fonts and the atlas of the letters drawn lately. Main thread only.
class Fonts {
public:
    // Line from the font's own measures, in sizes of the text.
    static constexpr float Ascent = 1.0f, Descent = 0.25f;

    static std::vector<ShapedGlyph> Shape(const std::string& text);  // one line, in reading order

    // `phase`: quarters of a pixel to the right.
    static const AtlasGlyph& Drawn(const ShapedGlyph& glyph, float pixelSize, const Lettering& how, int phase);
    static const Bitmap& Faces();  // letters in white, emoji in colours
    static const Bitmap& Rings();  // their rings in white, at the same places
    static void TrimAtlas();       // before each frame: a full one loses the letters that weren't seen for longest
    static std::size_t Bytes();
};

}  // namespace Vandrel
