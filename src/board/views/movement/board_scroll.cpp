/*
 * Answers where an object lies relative to a viewport, by comparing world areas, and turns such a
 * place into a scroll position. The tests keep a margin of one Pixel, so an object that merely
 * touches an edge counts as outside. PositionFor only calculates; moving the board is left to its
 * callers.
 */
#include "views/movement/board_scroll.h"

#include "engine/object.h"
#include "foundation/scene_extensions.h"

namespace Vandrel::Board {
namespace {

constexpr float Pixel = 10.0f / 2048;  // world units

}  // namespace

bool IsFullyVisibleFrom(const Ref<SceneObject>& object, const Ref<SceneObject>& viewport) {
    if (!object || !object->ActiveInScene()) return false;
    const Area inner = WorldArea(object), outer = WorldArea(viewport);
    return inner.min.x > outer.min.x + Pixel && inner.min.y > outer.min.y + Pixel && inner.Max().x < outer.Max().x - Pixel &&
           inner.Max().y < outer.Max().y - Pixel;
}

bool IsPartiallyInsideFrom(const Ref<SceneObject>& object, const Ref<SceneObject>& viewport, Axes axes) {
    if (!object || !object->ActiveInScene()) return false;
    const Area inner = WorldArea(object), outer = WorldArea(viewport);
    const bool beside = inner.min.x > outer.Max().x - Pixel || inner.Max().x < outer.min.x + Pixel;
    const bool aboveOrBelow = inner.min.y > outer.Max().y - Pixel || inner.Max().y < outer.min.y + Pixel;
    // An axis that wasn't asked for can't rule the object out: with Horizontal, one far above the
    // viewport still counts as inside.
    return !(axes != Axes::Vertical && beside) && !(axes != Axes::Horizontal && aboveOrBelow);
}

Vec2 GetWidgetWorldPoint(const Ref<SceneObject>& object) {
    const std::array<Vec2, 4> corners = object->WorldCorners();
    return (corners[0] + corners[2]) * 0.5f;
}

float BoardScroll::PositionFor(const Ref<SceneObject>& target, Vec2 way) const {
    const Ref<SceneObject> viewport = Scroll->Object();
    const float range = Content->Size().y - viewport->Size().y;
    if (range <= 0) return Position();  // all of it is in view
    const float offset = viewport->WorldToLocal(GetWidgetWorldPoint(CenterArea)).y - viewport->WorldToLocal(GetWidgetWorldPoint(target) + way).y;
    // A target 300 above the centre area gives an offset of -300; with a range of 1000 and
    // position 0.4 the result is 0.7.
    return std::clamp(Position() - offset / range, 0.0f, 1.0f);
}

}  // namespace Vandrel::Board
