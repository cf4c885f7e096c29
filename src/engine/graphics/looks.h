#pragma once

#include "engine/graphics.h"
#include "graphics/text_flow.h"

// What the drawn components know of themselves, and what was worked out for them when they were last drawn.
namespace Vandrel {

// How an object lay on the screen in the last frame: what is moved slowly is drawn between pixels, what rests on them,
// and pictures and letters are drawn anew only when their scale has come to rest.
struct Place {
    float scale = 0;    // pixels a stage unit, in the last frame
    float settled = 0;  // that pictures and letters are drawn for
    Vec2 at;
    bool between = false;
    int frame = 0;
};

struct Graphic::Look {
    Colour tint;
    bool catches = true;
    float grey = 0, flash = 0;
    bool dimmed = false;
    bool dirty = true;
    Place place;
};

struct Image::State {
    Sprite picture;
    Mode mode = Mode::Simple;
    float fill = 1;
    bool keepAspect = false;
    bool mirrors = false;
    bool ground = false;
    Sprite sides;            // what its mirror images show instead
    bool backwards = false;  // filled from the right, from the top, or counter-clockwise
};

struct Text::State {
    std::string value;
    Colour colour{0x3A, 0x21, 0x60, 255};
    Colour ring{0, 0, 0, 0};
    float size = 48;
    Align align = Align::Centre;
    float upright = 0.5f;  // 0 at the bottom, 1 at the top of the rectangle
    bool wrap = false;
    float fit = 0;      // smallest size to which the text may shrink; 0: it keeps its size
    bool cuts = false;  // what is too long even then ends in "…"
    float line = 0;     // from one line to the next, in sizes of the text; 0: as the look has it
    float weight = -1;  // -1: as the look has it
    float spacing = -1;

    // Worked out from the above.
    struct Laid {
        std::string value;
        TextRun run;
        float width = 0, height = 0, fit = 0;
        bool wrap = false;
        LaidText text;
        float size = 0;
    };
    TextFlow flow;
    std::string flowOf;
    bool flows = false;
    Laid laid;

    Lettering How() const;
    TextRun Run() const;
    const TextFlow& Flow();
    const Laid& Lay(Vec2 box);

private:
    LaidText Cut(const TextRun& run, float width) const;
};

}  // namespace Vandrel
