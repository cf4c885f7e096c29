#pragma once

#include "engine/graphics.h"
#include "engine/layout.h"
#include "engine/object.h"
#include "spare/effects/gradient.h"

// Small things that templates may put on any object.
namespace Vandrel::UiEffects {

// As many cells of a grid as fit side by side, with the rest of the width spread between and around them.
class FixedGridLayoutGroup final : public Component {
public:
    struct Fit {
        int columns;
        float padding, spacing;
    };
    static Fit FitInto(float width, float cell, float minSpace);

private:
    void OnCreated() override;
    void OnEnabled() override { Arrange(); }
    void OnRectChanged() override { Arrange(); }
    void Arrange();
    float _minSpaceBetweenCells = Field("minSpaceBetweenCells", &_minSpaceBetweenCells);
    Ref<LayoutGroup> _grid;
};

// A regular polygon in the circle round its rectangle, one corner up; with a gradient from the rim to the middle.
class Polygon final : public MeshGraphic {
public:
    void Build(Mesh& mesh) override;

private:
    int _sides = Field("sides", &_sides, 12);
    bool _useGradient = Field("useGradient", &_useGradient, false);
    std::vector<Colour> _effectGradient = Field("gradient", &_effectGradient, std::vector<Colour>{{0, 0, 0, 255}, {255, 255, 255, 255}});
};

// Takes touches and can't be seen.
class NonDrawingGraphic final : public MeshGraphic {
public:
    void Build(Mesh&) override {}
};

class Rotator final : public Component {
public:
    void OnUpdate() override;

private:
    float _rotationSpeed = Field("rotationSpeed", &_rotationSpeed, 45.0f);  // degrees a second, counter-clockwise
};

}  // namespace Vandrel::UiEffects
