#pragma once

#include "engine/component.h"
#include "engine/geometry.h"

namespace Vandrel {

struct Pointer {
    Vec2 position;  // world units
    Vec2 delta;     // since the last event
};

// What takes the pointer. A press goes to the nearest object upwards from what was touched that has enabled controls,
// and there to all of them; up follows on the same ones, wherever the finger is by then. A drag goes to the nearest
// control upwards that wants one in its direction, and takes the click away.
class Control : public Component {
protected:
    friend class Hands;
    Control() = default;
    virtual bool TakesPress() const { return true; }  // false: presses go on upwards
    virtual bool WantsDrag(Vec2 direction) const { return (void)direction, false; }
    virtual bool WantsWheel(Vec2 steps) const { return (void)steps, false; }
    virtual void PointerOver(bool) {}  // a mouse that presses nothing came or went; only where a tap would do something
    virtual void PointerDown(const Pointer&) {}
    virtual void PointerUp(const Pointer&) {}
    virtual void PointerClicked(const Pointer&) {}
    virtual void DragStarted(const Pointer&) {}
    virtual void Dragged(const Pointer&) {}
    virtual void DragEnded(const Pointer&) {}
    virtual void Wheeled(Vec2 steps) { (void)steps; }
    virtual bool ReactsToTaps() const { return true; }  // false: takes the press, but a tap would do nothing
};

}  // namespace Vandrel
