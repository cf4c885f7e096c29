#pragma once

#include "engine/graphics.h"

namespace Vandrel::Board {

// Rays around the middle of its rectangle, as wide as the gaps between them.
class RisingSun final : public MeshGraphic {
public:
    void Build(Mesh& mesh) override;
    void OnRectChanged() override { MarkDirty(); }

private:
    static void AddTriangle(Mesh& mesh, Vec2 centre, Vec2 p1, Vec2 p2, Colour inner, Colour outer);

    int _raysCount = Field("raysCount", &_raysCount, 12);
    bool _useGradient = Field("useGradient", &_useGradient, false);
    std::vector<Colour> _effectGradient =
        Field("effectGradient", &_effectGradient, std::vector<Colour>{{0, 0, 0, 255}, {255, 255, 255, 255}});  // tips, middle
};

}  // namespace Vandrel::Board
