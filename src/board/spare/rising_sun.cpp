#include "spare/rising_sun.h"

#include "engine/object.h"

namespace Vandrel::Board {

void RisingSun::Build(Mesh& mesh) {
    const Vec2 size = Object()->Size(), corner = -(Object()->Pivot() * size), centre = corner + size * 0.5f;
    const float radius = (centre - corner).Length();
    const Colour inner = _useGradient ? _effectGradient.back() : Tint(), outer = _useGradient ? _effectGradient.front() : Tint();
    const int parts = 2 * _raysCount;
    const auto at = [&](int i) {
        const float angle = float(i) * 2 * float(M_PI) / float(parts);
        return Vec2{radius * std::sin(angle), radius * std::cos(angle)};
    };
    for (int i = 1; i < parts; i += 2) AddTriangle(mesh, centre, at(i), at(i + 1), inner, outer);
}

void RisingSun::AddTriangle(Mesh& mesh, Vec2 centre, Vec2 p1, Vec2 p2, Colour inner, Colour outer) {
    const int first = int(mesh.corners.size());
    mesh.corners.insert(mesh.corners.end(), {{centre, inner, {}}, {p1, outer, {}}, {p2, outer, {}}});
    mesh.triangles.insert(mesh.triangles.end(), {first, first + 2, first + 1});
}

}  // namespace Vandrel::Board
