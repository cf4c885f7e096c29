#pragma once

#include "graphics/fonts.h"

namespace Vandrel {

// How a text runs. Lengths that depend on the size are in sizes of the text.
struct TextRun {
    float size = 48;     // stage units
    float line = 1.2f;   // from one baseline to the next
    float spacing = 0;   // more room after each letter
    float align = 0.5f;  // 0 left, 1 right
    bool operator==(const TextRun&) const = default;
};

struct PlacedGlyph {
    ShapedGlyph shaped;
    Vec2 pen;  // stage units from the upper left corner of the text's box, y down
};
struct LaidText {
    std::vector<PlacedGlyph> glyphs;
    Vec2 size;
    int lines = 0;
    bool brokenWord = false;  // a word was longer than a line
};

// A text whose letters were shaped once, to be laid out at any size and width.
class TextFlow {
public:
    TextFlow() = default;
    explicit TextFlow(const std::string& text);
    // width 0: lines end only where the text says so.
    LaidText Lay(const TextRun& run, float width) const;
    // The largest size from `least` to run.size at which all fits into the box; `wrap`: lines may be broken.
    float BestSize(TextRun run, float least, Vec2 box, bool wrap) const;

private:
    struct Lines {
        std::vector<std::pair<std::size_t, float>> ends;  // the glyph after each line's last, the line's width
        bool brokenWord = false;
    };
    struct Paragraph {
        std::vector<ShapedGlyph> glyphs;
        std::vector<char> kinds;                              // what stands at each glyph: a space, a hyphen after which a line may end, or a letter
        Lines Break(float limit, float spacing) const;        // both in sizes of the text
        Lines BreakEvenly(float limit, float spacing) const;  // into as many lines of like width: no last word stands alone
        Lines BreakFully(float limit, float spacing) const;   // into full lines, but a last word takes one along if there is room
    };
    std::vector<Paragraph> _paragraphs;
};

}  // namespace Vandrel
