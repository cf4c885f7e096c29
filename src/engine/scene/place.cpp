/*
 * Works out each object's size and its matrix to the stage. Setters skip equal values, store new
 * ones and mark the object and all below it stale; nothing is computed until somebody asks, and
 * then Refresh brings the parents up to date first. Changes that can alter a size also mark the
 * object for layout. World coordinates are stage units times WorldPerUnit.
 */
#include "scene/inside.h"

// Rectangles and places. What is kept are anchors, the pivot's position from the anchors' reference point and the size
// less the anchors' distance; everything else follows from them.
namespace Vandrel {

using Internals = SceneInternals;

namespace {

constexpr float DegreesToRadians = 3.14159265358979f / 180;

Vec2 ParentSize(const SceneObject& object) {
    const auto& in = Internals::In(object);
    if (!in.parent) return {};
    const Vec2 size = in.parent->Size();
    // A near object sees its parent as no wider than Broadest, which limits both its stretched
    // size and its reference point.
    return in.near ? Vec2{std::min(size.x, Internals::Broadest), size.y} : size;
}

// From the parent's pivot to the point that the anchored position counts from.
Vec2 Reference(const SceneObject& object) {
    const auto& in = Internals::In(object);
    if (!in.parent) return {};
    // With a parent 200 wide, its pivot at 0.5 and both anchors at 0, this gives 200 * (0 - 0.5) =
    // -100, the parent's left edge. With anchors 0 and 1 and the own pivot at 0.5 it gives 0, the
    // middle.
    return ParentSize(object) * (in.anchorMin + (in.anchorMax - in.anchorMin) * in.pivot - Internals::In(*in.parent).pivot);
}

void Refresh(const SceneObject& object) {
    auto& in = Internals::In(object);
    if (!in.stale) return;
    if (!in.parent) {  // the stage, or what was cut off from it
        in.size = in.sizeDelta;
        in.toStage = {};
    } else {
        // Asking for the parent's size refreshes the parent too, so its toStage is up to date when
        // it is used below. For example, a parent 200 wide, anchors 0 and 1 and a sizeDelta of -20
        // give 180.
        in.size = ParentSize(object) * (in.anchorMax - in.anchorMin) + in.sizeDelta;
        const Vec2 at = Reference(object) + in.anchored + in.overlay.position;
        const Vec2 scale = in.scale * in.overlay.scale;
        const float rotation = in.rotation + in.overlay.rotation;
        Matrix own;
        if (rotation == 0) {
            own = {scale.x, 0, 0, scale.y, at.x, at.y};
        } else {
            const float c = std::cos(rotation * DegreesToRadians), s = std::sin(rotation * DegreesToRadians);
            // Scale acts before rotation: at 90 degrees and a scale of (2, 1) the x axis becomes
            // (0, 2).
            own = {c * scale.x, s * scale.x, -s * scale.y, c * scale.y, at.x, at.y};
        }
        in.toStage = Internals::In(*in.parent).toStage * own;
    }
    in.stale = false;
}

}  // namespace

void Internals::MarkStale(SceneObject& object) {
    auto& in = In(object);
    // Whatever is below a stale object is stale already, because Refresh can't finish a child
    // without refreshing its parent. Code that hangs an object elsewhere must mark it, or this no
    // longer holds.
    if (in.stale) return;
    in.stale = true;
    for (SceneObject* child : in.children) MarkStale(*child);
}

namespace {
void Moved(SceneObject& object) { Internals::MarkStale(object); }
void Resized(SceneObject& object) {
    Internals::MarkStale(object);
    Internals::MarkLayout(object);
}
}  // namespace

const Internals::Overlay& Internals::OverlayOf(const SceneObject& object) { return In(object).overlay; }
// An overlay shifts, scales and turns the object in its matrix only; the stored position, scale
// and rotation keep their values.
void Internals::SetOverlay(SceneObject& object, const Overlay& overlay) {
    if (overlay == In(object).overlay) return;
    In(object).overlay = overlay;
    Moved(object);
}

// The result refers to the kept matrix, which a later Refresh overwrites.
const Matrix& Internals::ToStage(const SceneObject& object) {
    Refresh(object);
    return In(object).toStage;
}
// The origin is the pivot: a width of 100 with the pivot at 0.25 runs from -25 to 75.
Area Internals::Rectangle(const SceneObject& object) {
    const Vec2 size = object.Size();
    return {-(size * In(object).pivot), size};
}
Vec2 Internals::StageSize() { return In(*World::The().stage).sizeDelta; }
void Internals::SetStageSize(Vec2 size) {
    SceneObject& stage = *World::The().stage;
    if (size == StageSize()) return;
    In(stage).sizeDelta = size;
    Resized(stage);
    // MarkLayout passes over the stage itself, so its roots are marked one by one.
    for (SceneObject* root : In(stage).children) MarkLayout(*root);
}
void Internals::KeepNear(SceneObject& object, bool on) {
    if (on == In(object).near) return;
    In(object).near = on;
    Resized(object);
}
// Multiplies axis by axis, without overlays and without regard to rotations in between.
Vec2 Internals::WholeScale(const SceneObject& object) {
    Vec2 scale{1, 1};
    for (const SceneObject* o = &object; o; o = In(*o).parent) scale = scale * In(*o).scale;
    return scale;
}

Vec2 SceneObject::AnchorMin() const { return _inside->anchorMin; }
Vec2 SceneObject::AnchorMax() const { return _inside->anchorMax; }
void SceneObject::SetAnchors(Vec2 min, Vec2 max) {
    if (min == _inside->anchorMin && max == _inside->anchorMax) return;
    _inside->anchorMin = min;
    _inside->anchorMax = max;
    Resized(*this);
}
// Offsets are the distances of the rectangle's corners from the anchors. Anchored at 5 with a
// sizeDelta of 40 and a pivot of 0.25, they are -5 and 35; SetOffsets turns these back into 40 and
// -5 + 10 = 5.
Vec2 SceneObject::OffsetMin() const { return _inside->anchored - _inside->sizeDelta * _inside->pivot; }
Vec2 SceneObject::OffsetMax() const { return _inside->anchored + _inside->sizeDelta * (Vec2{1, 1} - _inside->pivot); }
void SceneObject::SetOffsets(Vec2 min, Vec2 max) {
    SetSizeDelta(max - min);
    SetAnchoredPosition(min + (max - min) * _inside->pivot);
}
Vec2 SceneObject::Pivot() const { return _inside->pivot; }
void SceneObject::SetPivot(Vec2 pivot) {
    if (pivot == _inside->pivot) return;
    // Anchored position and size stay, so the rectangle moves instead: with equal anchors and a
    // width of 100, going from 0 to 0.5 shifts it left by 50.
    _inside->pivot = pivot;
    Moved(*this);
}
Vec2 SceneObject::AnchoredPosition() const { return _inside->anchored; }
void SceneObject::SetAnchoredPosition(Vec2 position) {
    if (position == _inside->anchored) return;
    _inside->anchored = position;
    Moved(*this);
}
Vec2 SceneObject::SizeDelta() const { return _inside->sizeDelta; }
void SceneObject::SetSizeDelta(Vec2 delta) {
    if (delta == _inside->sizeDelta) return;
    _inside->sizeDelta = delta;
    Resized(*this);
}
Vec2 SceneObject::Size() const {
    Refresh(*this);
    return _inside->size;
}
// Undoes the sum in Refresh: 180 within a parent of 200 and anchors 0 and 1 is kept as -20. With
// anchors apart, the size will follow the parent's later on.
void SceneObject::SetSize(Vec2 size) { SetSizeDelta(size - ParentSize(*this) * (_inside->anchorMax - _inside->anchorMin)); }
void SceneObject::StretchOverParent() {
    SetAnchors({0, 0}, {1, 1});
    SetPivot({0.5f, 0.5f});
    SetOffsets({0, 0}, {0, 0});
    SetScale({1, 1});
}

Vec2 SceneObject::LocalPosition() const { return Reference(*this) + _inside->anchored; }
void SceneObject::SetLocalPosition(Vec2 position) { SetAnchoredPosition(position - Reference(*this)); }
Vec2 SceneObject::Scale() const { return _inside->scale; }
void SceneObject::SetScale(Vec2 scale) {
    if (scale == _inside->scale) return;
    _inside->scale = scale;
    Moved(*this);
}
float SceneObject::Rotation() const { return _inside->rotation; }
void SceneObject::SetRotation(float degrees) {
    // The remainder keeps its sign, so -90 stays -90 here and becomes 270 below.
    degrees = std::fmod(degrees, 360.0f);
    if (degrees < 0) degrees += 360;
    if (degrees >= 360) degrees = 0;  // what was a hair below zero
    if (degrees == _inside->rotation) return;
    _inside->rotation = degrees;
    Moved(*this);
}

Vec2 SceneObject::WorldPosition() const {
    const Matrix& m = Internals::ToStage(*this);
    return Vec2{m.tx, m.ty} * Internals::WorldPerUnit;
}
void SceneObject::SetWorldPosition(Vec2 position) {
    if (!_inside->parent) return;
    // The parent's inverse matrix takes the point from the stage into the parent's own
    // coordinates, where local positions count. The stage has no parent and can't be moved this
    // way.
    SetLocalPosition(Internals::ToStage(*_inside->parent).Inverse().Apply(position * (1 / Internals::WorldPerUnit)));
}
// Adds the stored rotations only; overlays don't count, although they do in WorldPosition.
float SceneObject::WorldRotation() const {
    float sum = 0;
    for (const SceneObject* o = this; o; o = o->_inside->parent) sum += o->_inside->rotation;
    return std::fmod(sum, 360.0f);
}
std::array<Vec2, 4> SceneObject::WorldCorners() const {
    const Area own = Internals::Rectangle(*this);
    const Vec2 max = own.Max();
    return {LocalToWorld(own.min), LocalToWorld({own.min.x, max.y}), LocalToWorld(max), LocalToWorld({max.x, own.min.y})};
}
Vec2 SceneObject::LocalToWorld(Vec2 point) const { return Internals::ToStage(*this).Apply(point) * Internals::WorldPerUnit; }
Vec2 SceneObject::WorldToLocal(Vec2 point) const { return Internals::ToStage(*this).Inverse().Apply(point * (1 / Internals::WorldPerUnit)); }

void SceneObject::RebuildLayout() { Internals::Arrange(*this); }

}  // namespace Vandrel
