/*
 * Finds what lies under a point of the stage and which object would take a press there. Hands::At
 * walks the scene, turns the point into each object's own space and collects the objects that
 * catch it, frontmost first. From the frontmost it climbs through the parents to the one that
 * takes presses, and a small button that is narrowly missed may be chosen instead.
 */
#include "controls/hands.h"

#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/lets_through.h"
#include "engine/scroll_view.h"
#include "scene/internals.h"

namespace Vandrel {

using Internals = SceneInternals;

namespace {

constexpr float SmallestTouchArea = 120;  // stage units

bool Contains(const Area& area, Vec2 p, Vec2 margin = {}) {
    const Vec2 max = area.Max();
    return p.x >= area.min.x - margin.x && p.y >= area.min.y - margin.y && p.x < max.x + margin.x && p.y < max.y + margin.y;
}

// Its mirror images belong to a picture, however broad the window is.
bool HasBeside(const SceneObject& object, const Area& area, Vec2 p) {
    // The probe area starts at the point's own x, so only the height is really tested.
    const Image* image = Contains({{p.x, area.min.y}, {1, area.size.y}}, p) ? Internals::FirstLive<Image>(object) : nullptr;
    return image && image->Mirrors();
}

// What the own rectangle lacks on each side to be touched with ease.
Vec2 Reach(const Matrix& toStage, const Area& own) {
    auto lacking = [](float length, float scale) {
        // A length of 80 at scale 0.5 covers 40 stage units; 120 need a length of 240, so 80 is
        // added on each side. Scale 0 gives no margin instead of a division by zero.
        return scale > 0 && length * scale < SmallestTouchArea ? (SmallestTouchArea / scale - length) / 2 : 0;
    };
    return {lacking(own.size.x, std::hypot(toStage.a, toStage.b)), lacking(own.size.y, std::hypot(toStage.c, toStage.d))};
}

}  // namespace

bool Hands::TakesPress(const SceneObject& object) {
    for (Component* c : Internals::Components(object))
        if (const Control* control = dynamic_cast<Control*>(c); control && c->ActiveAndEnabled() && control->TakesPress()) return true;
    return false;
}

// Whether it keeps presses from what lies beneath.
bool Hands::Catches(const SceneObject& object) {
    const Graphic* graphic = Internals::FirstLive<Graphic>(object);
    return (graphic && graphic->CatchesInput()) || TakesPress(object) || Internals::FirstLive<ScrollView>(object);
}

bool AdmitsInput(const SceneObject& object) {
    for (const SceneObject* o = &object; o; o = Internals::Parent(*o))
        if (const CanvasGroup* group = Internals::First<CanvasGroup>(*o); group && !group->AdmitsInput()) return false;
    return true;
}

Hands::Reached Hands::At(Vec2 stage) {
    Reached reached;
    SceneObject* near = nullptr;  // a small control that is only just missed, with nothing in front of it
    Internals::DrawingWalk walk;
    walk.layer = [](SceneObject&) {};
    walk.leave = [](SceneObject&) {};
    walk.enter = [&](SceneObject& object) {
        if (Internals::FirstLive<LetsThrough>(object)) return false;
        const Matrix& toStage = Internals::ToStage(object);
        if (toStage.a * toStage.d == toStage.b * toStage.c) return false;  // flattened
        const Vec2 at = toStage.Inverse().Apply(stage);
        const Area own = Internals::Rectangle(object);
        if (Contains(own, at) || HasBeside(object, own, at)) {
            if (Catches(object)) {
                reached.objects.push_back(&object);
                // What catches the point here comes later in the walk, so it covers the button
                // missed before.
                near = nullptr;
            }
            return true;
        }
        if (Internals::FirstLive<Mask>(object)) return false;
        if (Internals::FirstLive<Button>(object) && Contains(own, at, Reach(toStage, own))) near = &object;
        return true;
    };
    Internals::Walk(walk);
    std::reverse(reached.objects.begin(), reached.objects.end());
    for (SceneObject* o = reached.objects.empty() ? nullptr : reached.objects.front(); o; o = Internals::Parent(*o)) {
        if (!TakesPress(*o)) continue;
        // The first one that takes presses decides: if a group refuses it input, no parent further
        // out gets the press instead.
        if (AdmitsInput(*o)) reached.taker = o;
        break;
    }
    // A near miss counts only where nothing else takes the press, or inside the taker, as with a
    // small button on a clickable row. It goes to the front so that searches through the parents
    // start from it.
    if (near && AdmitsInput(*near) && (!reached.taker || Internals::IsWithin(*near, *reached.taker))) {
        reached.taker = near;
        reached.objects.insert(reached.objects.begin(), near);
    }
    return reached;
}

}  // namespace Vandrel
