#pragma once

#include "engine/layout.h"
#include "engine/object.h"

namespace Vandrel {

// Measures, then arranges: widths of everything first, then heights, since a text's height follows from its width.
class LayoutPass {
public:
    static void Install();  // makes frames and RebuildLayout() use it
    static void Arrange(SceneObject& top);

private:
    using Axis = float Vec2::*;
    struct Line;

    static void Frame();
    static void MarkWritten();
    static void Along(SceneObject& object, Axis axis, bool placed);
    static float Wanted(SceneObject& object, Axis axis);
    static float Content(SceneObject& object, Axis axis);
    static float GroupContent(SceneObject& object, LayoutGroup& group, Axis axis);
    static float OwnSize(SceneObject& object, Axis axis);
    static void ArrangeLine(SceneObject& object, LayoutGroup& group, Axis axis);
    static void ArrangeAcross(SceneObject& object, LayoutGroup& group, Axis axis);
    static void ArrangeGrid(SceneObject& object, LayoutGroup& group, Axis axis);
    static void Give(LayoutGroup& group, SceneObject& child, Axis axis, float start, float length);
    static std::vector<SceneObject*> Arranged(SceneObject& object, const LayoutGroup& group);
};

}  // namespace Vandrel
