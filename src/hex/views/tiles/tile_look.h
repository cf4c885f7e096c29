#pragma once

#include "engine/field.h"
#include "logic/domain/tile.h"

namespace Vandrel::Hex {

// The drawings that make a tile, from below. What is absent isn't drawn.
struct TileLook {
    Sprite Base, Drawing;
    bool Planks = false, IsLow = false;  // low: the drawing stands on the ground, not on a raised face
    bool operator==(const TileLook&) const = default;
};
TileLook LookOf(const Tile& tile);
Sprite PictureOfItem(const std::string& item);  // that is hidden in a tile; another server may have some that aren't drawn here

}  // namespace Vandrel::Hex
