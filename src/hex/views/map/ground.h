#pragma once

#include "engine/graphics.h"
#include "views/map/world.h"

namespace Vandrel::Hex {

// Beside an image of one tile's ground: repeats it below all tiles, and so draws their island.
class HexGround final : public MeshEffect {
public:
    void Grow(const HexWorld& world, const std::vector<Vec2>& tiles, Vec2 step);  // tiles: their middles; step: to the next column and row
    void Modify(Mesh& mesh) override { mesh = _island; }

private:
    Mesh _island;
};

}  // namespace Vandrel::Hex
