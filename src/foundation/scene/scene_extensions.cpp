/*
 * Places rectangles by anchors, pivot and offsets, measures them in world space, and passes on the
 * back button and the application's return from pause. The layout functions are presets over
 * Place; those that keep one of the object's own offsets read it while the arguments are built,
 * before Place changes anything.
 */
#include "foundation/scene_extensions.h"

#include "engine/application.h"
#include "engine/back_behaviour.h"

namespace Vandrel {
namespace {

// Offsets last: setting the pivot moves the rectangle.
void Place(const Ref<SceneObject>& object, Vec2 anchorMin, Vec2 anchorMax, Vec2 offsetMin, Vec2 offsetMax, Vec2 pivot) {
    object->SetAnchors(anchorMin, anchorMax);
    object->SetPivot(pivot);
    object->SetOffsets(offsetMin, offsetMax);
}

}  // namespace

void GameObjectExtensions::Stretch(const Ref<SceneObject>& object) { Place(object, {0, 0}, {1, 1}, {0, 0}, {0, 0}, {0.5f, 0.5f}); }
void GameObjectExtensions::StretchBottom(const Ref<SceneObject>& object) {
    Place(object, {0, 0}, {1, 0}, {0, 0}, {0, object->OffsetMax().y}, {0.5f, 0});
}
void GameObjectExtensions::StretchMiddle(const Ref<SceneObject>& object, float posY) {
    // The vertical anchors coincide, so offsets posY and 0 span a height of -posY: pass -80 for 80
    // units. Setting the position afterwards puts the pivot, the centre, on the anchors.
    Place(object, {0, 0.5f}, {1, 0.5f}, {0, posY}, {0, 0}, {0.5f, 0.5f});
    object->SetAnchoredPosition({0, 0});
}
// Height serves as the lower offset, measured from the top edge, so a rectangle of 100 units needs
// -100.
void GameObjectExtensions::StretchTop(const Ref<SceneObject>& object, float height) { Place(object, {0, 1}, {1, 1}, {0, height}, {0, 0}, {0.5f, 1}); }
void GameObjectExtensions::TopCenter(const Ref<SceneObject>& object) {
    Place(object, {0.5f, 1}, {0.5f, 1}, {0, object->OffsetMin().y}, {0, 0}, {0.5f, 1});
}
void GameObjectExtensions::MiddleRight(const Ref<SceneObject>& object) {
    Place(object, {1, 0.5f}, {1, 0.5f}, {0, object->OffsetMin().y}, {0, object->OffsetMax().y}, {1, 0});
}
void GameObjectExtensions::MiddleLeft(const Ref<SceneObject>& object) {
    Place(object, {0, 0.5f}, {0, 0.5f}, {0, object->OffsetMin().y}, {0, object->OffsetMax().y}, {0, 0});
}
void GameObjectExtensions::CopyRectTransform(const Ref<SceneObject>& from, const Ref<SceneObject>& toOverride) {
    Place(toOverride, from->AnchorMin(), from->AnchorMax(), from->OffsetMin(), from->OffsetMax(), from->Pivot());
}

Area WorldArea(const Ref<SceneObject>& object) {
    const std::array<Vec2, 4> corners = object->WorldCorners();
    // Starts from a corner, not from zero, which would draw the origin into the area. All four
    // corners count because a rotated object has no fixed lowest one: (0, -1), (1, 0), (0, 1),
    // (-1, 0) give min (-1, -1) and size (2, 2).
    Vec2 min = corners[0], max = corners[0];
    for (const Vec2 corner : corners) {
        min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
        max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
    }
    return {min, max - min};
}

void SubscribeToNativeBack(const Ref<SceneObject>& self, std::function<void()> callback) {
    // The handler owns the callback and answers true whatever the callback did.
    self->GetOrAdd<BackBehaviour>()->CloseWhenBackButton([callback = std::move(callback)] {
        callback();
        return true;
    });
}

Observable<Unit> OnApplicationResumedObservable() {
    return Application::Paused().Where([](bool paused) { return !paused; }).AsUnit();
}

}  // namespace Vandrel
