#pragma once

#include "engine/geometry.h"
#include "streams/maybe.h"

namespace Vandrel {

// Where the baked pictures lie. Each is there at several levels, every one half as large as the one before. Pixels
// of the pages are premultiplied with their alpha.
struct SpriteLevel {
    int page = 0;
    int x = 0, y = 0, width = 0, height = 0;  // pixels of the page, from its upper left corner
    float scale = 0;                          // pixels a stage unit
};

struct SpriteRecord {
    std::string name;  // path below Sprites/ without extension
    Vec2 size;         // stage units, at its largest use
    Edges borders;     // stage units; what keeps its size when the picture is stretched
    bool sliced = false;
    // How far edge, lip and shadow reach beyond the rectangle that a template gives the picture; stage units, within
    // `size`. A drawing says so with data-bleed="left top right bottom".
    Edges bleed;
    std::vector<SpriteLevel> levels;  // largest first; never empty

    // The smallest level that has at least 0.9 of the pixels wanted, or the largest there is.
    const SpriteLevel& LevelFor(float pixelsPerUnit) const;
    const SpriteLevel& LevelFor(Vec2 drawnPixels) const;  // the whole picture over so many pixels
};

struct SpritePage {
    std::string file;  // path of the PNG
    int width = 0, height = 0;
};

class SpriteIndex {
public:
    // Reads FOLDER/sprites.txt; throws with the file and line of a fault.
    static SpriteIndex Load(const std::string& folder);

    Maybe<int> Find(const std::string& name) const;
    const SpriteRecord& At(int number) const { return _records.at(std::size_t(number)); }
    int Count() const { return int(_records.size()); }
    const std::vector<SpritePage>& Pages() const { return _pages; }

private:
    std::vector<SpriteRecord> _records;  // sorted by name
    std::vector<SpritePage> _pages;
};

}  // namespace Vandrel
