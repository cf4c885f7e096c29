/*
 * Spreads a grid's cells over its width, builds a polygon as a fan of triangles, and turns an
 * object a little with every update. The grid is looked up once, at creation; arranging it then
 * overwrites its columns, spacing and first padding from the object's current width.
 */
#include "spare/effects/components.h"

#include "engine/application.h"

namespace Vandrel::UiEffects {

FixedGridLayoutGroup::Fit FixedGridLayoutGroup::FitInto(float width, float cell, float minSpace) {
    // Width 100, cell 30 and space 5 give 100 / 35, so 2 columns. That leaves 20 for each, hence
    // padding 10 and spacing 20. If cell and space add up to zero or less, one column avoids the
    // division.
    const int columns = std::max(1, cell + minSpace > 0 ? int(width / (cell + minSpace)) : 1);
    const float rest = std::max(0.0f, width - float(columns) * cell) / float(columns);
    return {columns, std::trunc(rest / 2), rest < minSpace ? rest + minSpace : rest};
}

void FixedGridLayoutGroup::OnCreated() {
    _grid = Object()->Get<LayoutGroup>();
    if (!_grid || _grid->kind != LayoutGroup::Kind::Grid) throw std::logic_error("FixedGridLayoutGroup stands beside a LayoutGroup kind=Grid");
    // A negative row spacing takes the value of spacing here, before Arrange overwrites that.
    if (_grid->rowSpacing < 0) _grid->rowSpacing = _grid->spacing;
}

void FixedGridLayoutGroup::Arrange() {
    if (!_grid) return;
    const Fit fit = FitInto(Object()->Size().x, _grid->cell.x, _minSpaceBetweenCells);
    _grid->columns = fit.columns;
    _grid->spacing = fit.spacing;
    _grid->padding.resize(4);
    _grid->padding[0] = fit.padding;
}

void Polygon::Build(Mesh& mesh) {
    if (_sides < 1) return;
    const Vec2 size = Object()->Size(), centre = size * 0.5f - Object()->Pivot() * size;
    const float radius = (size * 0.5f).Length();
    const Gradient gradient(_effectGradient);
    mesh.corners.push_back({centre, _useGradient ? gradient.At(1) : Tint(), {}});
    for (int i = 0; i < _sides; ++i) {
        const float angle = float(i) * 2 * float(M_PI) / float(_sides);
        mesh.corners.push_back({centre + Vec2{std::sin(angle), std::cos(angle)} * radius, _useGradient ? gradient.At(0) : Tint(), {}});
        // Corner 0 is the middle, so the rim starts at 1. The remainder closes the ring: with 4
        // sides the last triangle is 0, 4, 1.
        mesh.triangles.insert(mesh.triangles.end(), {0, i + 1, (i + 1) % _sides + 1});
    }
}

// Scaled by the time passed, so the speed doesn't depend on the frame rate: 45 turns 0.9 degrees
// in 0.02 seconds.
void Rotator::OnUpdate() { Object()->SetRotation(Object()->Rotation() + _rotationSpeed * Application::DeltaTime()); }

}  // namespace Vandrel::UiEffects
