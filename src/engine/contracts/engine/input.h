#pragma once

#include "engine/geometry.h"
#include "engine/ref.h"
#include "streams/observable.h"

namespace Vandrel {

class Control;
class SceneObject;

enum class Key { Enter, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, SelectAll, Back };

// One finger, keys and text, from the window or from a tour. What arrives waits for the first step of the next frame.
class Input {
public:
    // Positions in world units.
    static void PointerDown(Vec2 at);
    static void PointerMove(Vec2 at);
    static void PointerUp(Vec2 at);
    static void Wheel(Vec2 at, Vec2 steps);  // upwards and to the right are positive
    static void Press(Key key, bool shift = false);
    static void Type(const std::string& text);
    static void Step();  // hands out what has arrived

    static Vec2 Pointer();                       // where it was last
    static Observable<Vec2> Presses();           // anywhere, before the object beneath hears of it
    static Observable<std::string> Shortcuts();  // what is typed while no text field has the focus
    static Observable<Key> FreeKeys();           // the other keys then; up and down scroll instead, back goes back
    // Every object at this place that is drawn or reacts, front first; the first is the one that a press reaches.
    static std::vector<Ref<SceneObject>> ObjectsAt(Vec2 at);
    // The object upwards from the first one there whose controls would take a press; absent: nobody would.
    static Ref<SceneObject> TakerAt(Vec2 at);

private:
    friend class Hands;
};

}  // namespace Vandrel
