#pragma once

#include "engine/scroll_view.h"

namespace Vandrel::Board {

// Whether an object lies within another with more than a pixel to spare; an inactive one never does.
bool IsFullyVisibleFrom(const Ref<SceneObject>& object, const Ref<SceneObject>& viewport);
// Whether more than a pixel of it lies within, on the axes that are asked for; an inactive one doesn't.
enum class Axes { Both, Horizontal, Vertical };
bool IsPartiallyInsideFrom(const Ref<SceneObject>& object, const Ref<SceneObject>& viewport, Axes axes = Axes::Both);
Vec2 GetWidgetWorldPoint(const Ref<SceneObject>& object);  // in world units

// The board's scroll view as a camera: its vertical position, 0 at the board's lower end.
struct BoardScroll {
    Ref<ScrollView> Scroll;
    Ref<SceneObject> Content;       // the whole board
    Ref<SceneObject> PlayableArea;  // within it the pawn is well in view
    Ref<SceneObject> CenterArea;    // whose height the pawn is brought to

    float Position() const { return Scroll->VerticalPosition(); }
    void SetPosition(float position) const { Scroll->SetVerticalPosition(position); }
    // Which brings the target to the height of the centre area, as far as the board reaches, once it has gone that way (in
    // world units).
    float PositionFor(const Ref<SceneObject>& target, Vec2 way = {}) const;
};

}  // namespace Vandrel::Board
