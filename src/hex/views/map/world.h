#pragma once

#include "engine/asset.h"

namespace Vandrel::Hex {

// What surrounds the tiles of a board's levels.
class HexWorld final : public Asset {
public:
    Sprite Back = Field("back", &Back);
    Sprite Head = Field("head", &Head);
    Sprite Foot = Field("foot", &Foot);
    Sprite Lava = Field("lava", &Lava);
    TemplateRef Scenery = Field("scenery", &Scenery, TemplateRef());  // between the head and the tiles
    // The island below the tiles grows in the shape of the level, in layers, the lowest first: each as large as this around
    // the middle of a tile, and so far below it.
    std::vector<float> Widths = Field("widths", &Widths);
    std::vector<float> Heights = Field("heights", &Heights);
    std::vector<float> Drops = Field("drops", &Drops);
    std::vector<Colour> Colours = Field("colours", &Colours);
};

}  // namespace Vandrel::Hex
