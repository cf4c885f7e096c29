/*
 * Rewrites meshes in place: flips and mirrors them, cuts them to a polygon, puts an outline behind
 * them or colours them by position. Positions count from the object's pivot, which is why a flip
 * is a mere change of sign. Mirror, mask and gradient leave an empty mesh alone, because they need
 * its first corner or its bounds. The field readers turn words into enum values and throw on any
 * other word.
 */
#include "spare/effects/mesh_effects.h"

#include "spare/effects/triangulator.h"

namespace Vandrel::UiEffects {
namespace {

struct Bounds {
    Vec2 low, high;
    // Needs at least one corner: at(0) throws on an empty mesh, so callers test for that first.
    explicit Bounds(const Mesh& mesh) : low(mesh.corners.at(0).at), high(low) {
        for (const MeshCorner& c : mesh.corners) {
            low = {std::min(low.x, c.at.x), std::min(low.y, c.at.y)};
            high = {std::max(high.x, c.at.x), std::max(high.y, c.at.y)};
        }
    }
};

// Moves the mesh into a half and adds its mirror image.
void Mirror(Mesh& mesh, float Vec2::*axis, float edge, float centre) {
    // Counted beforehand, because the loops append to the same lists.
    const std::size_t corners = mesh.corners.size(), triangles = mesh.triangles.size();
    for (std::size_t i = 0; i < corners; ++i) {
        float& own = mesh.corners[i].at.*axis;
        // With the edge at 0 and the centre at 50, 100 moves to 50 and so does its mirror image,
        // while 0 stays and its image lands at 100. The reference isn't used after push_back,
        // which may move the corners.
        own = (own + edge) / 2;
        MeshCorner mirrored = mesh.corners[i];
        mirrored.at.*axis = 2 * centre - own;
        mesh.corners.push_back(mirrored);
    }
    for (std::size_t i = 0; i < triangles; ++i) mesh.triangles.push_back(mesh.triangles[i] + int(corners));
}

// Adding 127 rounds to the nearest: 128 times 128 gives 64, and 255 leaves the other value as it
// is.
std::uint8_t Product(std::uint8_t a, std::uint8_t b) { return std::uint8_t((a * b + 127) / 255); }
std::uint8_t Sum(std::uint8_t a, std::uint8_t b) { return std::uint8_t(std::min(255, a + b)); }

Colour Blend(Colour own, Colour other, GradientBlend how) {
    switch (how) {
        case GradientBlend::Override: return other;
        case GradientBlend::Add: return {Sum(own.r, other.r), Sum(own.g, other.g), Sum(own.b, other.b), Sum(own.a, other.a)};
        default: return {Product(own.r, other.r), Product(own.g, other.g), Product(own.b, other.b), Product(own.a, other.a)};
    }
}

}  // namespace

Colour Gradient::At(float place) const {
    // Has to come first, since size() - 1 would wrap round on an empty list.
    if (_colours.empty()) return {};
    // Three colours at 0.75 give 1.5, halfway between the second and the third.
    const float at = std::clamp(place, 0.0f, 1.0f) * float(_colours.size() - 1);
    const std::size_t before = std::min(std::size_t(at), _colours.size() - 1);
    return Colour::Lerp(_colours[before], _colours[std::min(before + 1, _colours.size() - 1)], at - float(before));
}

void VandImage::Modify(Mesh& mesh) {
    if (mesh.corners.empty()) return;
    for (MeshCorner& c : mesh.corners) c.at = c.at * Vec2{_horizontalFlip ? -1.0f : 1.0f, _verticalFlip ? -1.0f : 1.0f};
    // Measured after the flip, which can move the mesh across the pivot. A mirrored mesh fills the
    // same bounds again, so one measurement serves both mirrors.
    const Bounds bounds(mesh);
    const Vec2 centre = (bounds.low + bounds.high) * 0.5f;
    if (_horizontalMirror) Mirror(mesh, &Vec2::x, bounds.low.x, centre.x);
    if (_verticalMirror) Mirror(mesh, &Vec2::y, bounds.high.y, centre.y);
}

void UIMeshMask::Modify(Mesh& mesh) {
    if (mesh.corners.empty()) return;
    std::vector<Vec2> corners;
    // The shorter list sets the number of corners, and fewer than three fall back to the whole
    // rectangle.
    for (std::size_t i = 0; i < std::min(_across.size(), _up.size()); ++i) corners.push_back({_across[i], _up[i]});
    if (corners.size() < 3) corners = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};
    const Vec2 size = Object()->Size(), low = -(Object()->Pivot() * size);
    // Read before the mesh is emptied; the whole polygon gets this one colour.
    const Colour colour = mesh.corners[0].colour;
    mesh = {};
    for (const Vec2 corner : corners) mesh.corners.push_back({low + size * corner, colour, corner});
    mesh.triangles = Triangulate(corners);
    _trisCount = int(mesh.triangles.size() / 3);
}

void UIStroke::OnCreated() {
    // Sending the loaded values through the setters checks the first and clamps the second: a
    // distance of 700 becomes 600.
    SetSmoothness(_smoothness);
    SetEffectDistance(_effectDistance);
}

void UIStroke::SetSmoothness(int directions) {
    if (directions != 4 && directions != 8 && directions != 16 && directions != 24) throw std::invalid_argument("smoothness is 4, 8, 16 or 24");
    Set(_smoothness, directions);
}

void UIStroke::Redraw() {
    if (const Ref<Graphic> drawn = Object()->Get<Graphic>()) drawn->MarkDirty();
}

void UIStroke::Modify(Mesh& mesh) {
    const Mesh own = std::move(mesh);
    // Emptied expressly, because what a move leaves behind isn't guaranteed.
    mesh = {};
    for (int step = 0; step < _smoothness; ++step) {
        const float angle = float(step) * 2 * float(M_PI) / float(_smoothness);
        const Vec2 shift = Vec2{std::sin(angle), std::cos(angle)} * _effectDistance;
        // Between eight directions the half of a letter that looks there is enough.
        const int quarter = _smoothness / 4, eighth = _smoothness / 8;
        // The order of the tests matters: with 4 directions eighth is 0, but quarter is 1, so the
        // first test holds and the second never divides by zero. With 16 directions the odd steps
        // get halves, with 24 those not divisible by 3.
        const bool whole = step % quarter == 0 || step % eighth == 0;
        for (std::size_t q = 0; q + 4 <= own.corners.size(); q += 4) {
            std::array<MeshCorner, 4> copy{own.corners[q], own.corners[q + 1], own.corners[q + 2], own.corners[q + 3]};
            for (MeshCorner& c : copy) {
                c.at = c.at + shift;
                const std::uint8_t alpha = _useGraphicAlpha ? Product(_effectColor.a, c.colour.a) : _effectColor.a;
                c.colour = {_effectColor.r, _effectColor.g, _effectColor.b, alpha};
            }
            // Both the corners and the directions go clockwise, and start opposite one another. A quad with two corners in one place is half of it.
            if (!whole) {
                const std::size_t away = std::size_t(step / quarter);
                copy[away] = copy[(away + 1) % 4];
            }
            mesh.AddQuad(copy);
        }
    }
    // The original goes in after the copies, so that it is drawn over them, and its indices have
    // to move up by their corners.
    const int before = int(mesh.corners.size());
    mesh.corners.insert(mesh.corners.end(), own.corners.begin(), own.corners.end());
    for (const int index : own.triangles) mesh.triangles.push_back(index + before);
}

void ReadField(GradientType& to, const std::string& word, const FieldSource&) {
    if (word != "Horizontal" && word != "Vertical") throw std::runtime_error("Horizontal or Vertical expected");
    to = word == "Horizontal" ? GradientType::Horizontal : GradientType::Vertical;
}
void ReadField(GradientBlend& to, const std::string& word, const FieldSource&) {
    if (word == "Override") to = GradientBlend::Override;
    else if (word == "Add") to = GradientBlend::Add;
    else if (word == "Multiply") to = GradientBlend::Multiply;
    else throw std::runtime_error("Override, Add or Multiply expected");
}

void UIGradient::Modify(Mesh& mesh) {
    if (mesh.corners.empty()) return;
    const Bounds bounds(mesh);
    const auto axis = _gradientType == GradientType::Horizontal ? &Vec2::x : &Vec2::y;
    const float low = bounds.low.*axis, length = bounds.high.*axis - low;
    const Gradient gradient(_effectGradient);
    for (MeshCorner& c : mesh.corners) {
        // A mesh with no length along the axis takes place 0 instead of dividing by zero. An
        // offset of 0.25 gives the first colour to everything up to a quarter of the length.
        const float place = length > 0 ? (c.at.*axis - low) / length : 0;
        c.colour = Blend(c.colour, gradient.At(place - _offset), _blendMode);
    }
}

}  // namespace Vandrel::UiEffects
