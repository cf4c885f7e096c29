#include "views/map/ground.h"

namespace Vandrel::Hex {
namespace {

// Nothing but the uppermost layer can be seen between tiles that have others on all sides.
bool IsInside(Vec2 tile, const std::vector<Vec2>& tiles, Vec2 step) {
    const auto around = std::count_if(tiles.begin(), tiles.end(), [&](Vec2 other) {
        const Vec2 way = other - tile;
        return way != Vec2() && std::abs(way.x) < step.x * 1.5f && std::abs(way.y) < step.y * 1.25f;
    });
    return around == 6;
}

}  // namespace

void HexGround::Grow(const HexWorld& world, const std::vector<Vec2>& tiles, Vec2 step) {
    _island = {};
    for (std::size_t layer = 0; layer < world.Colours.size(); ++layer) {
        const Vec2 half = Vec2{world.Widths.at(layer), world.Heights.at(layer)} * 0.5f;
        const Colour colour = world.Colours[layer];
        for (const Vec2 tile : tiles) {
            if (layer + 1 < world.Colours.size() && IsInside(tile, tiles, step)) continue;
            const Vec2 middle = tile - Vec2{0, world.Drops.at(layer)};
            const Vec2 low = middle - half, high = middle + half;
            _island.AddQuad({{{low, colour, {0, 0}}, {{low.x, high.y}, colour, {0, 1}}, {high, colour, {1, 1}}, {{high.x, low.y}, colour, {1, 0}}}});
        }
    }
}

}  // namespace Vandrel::Hex
