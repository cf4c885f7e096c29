/*
 * Passes the pointer calls a control receives on to streams, one for each kind, so that other code
 * can listen without a control class of its own. Subscribing to a drag stream also changes
 * behaviour, as it makes the object claim drags.
 */
#include "engine/pointer_events.h"

#include "streams/subject.h"

namespace Vandrel {

struct PointerEvents::State {
    Subject<Pointer> downs, clicks, dragStarts, drags, dragEnds;
};

PointerEvents::PointerEvents() : _state(new State) {}
PointerEvents::~PointerEvents() = default;

Observable<Pointer> PointerEvents::Downs() const { return _state->downs; }
Observable<Pointer> PointerEvents::Clicks() const { return _state->clicks; }
Observable<Pointer> PointerEvents::DragStarts() const { return _state->dragStarts; }
Observable<Pointer> PointerEvents::Drags() const { return _state->drags; }
Observable<Pointer> PointerEvents::DragEnds() const { return _state->dragEnds; }

// Only where someone listens for them: a row that is merely clicked lets its list scroll.
bool PointerEvents::WantsDrag(Vec2) const {
    // One listener on any of the three is enough. It has to be there when Hands looks for
    // something to drag, which happens once in a press.
    return _state->dragStarts.HasObservers() || _state->drags.HasObservers() || _state->dragEnds.HasObservers();
}

void PointerEvents::PointerDown(const Pointer& at) { _state->downs.OnNext(at); }
void PointerEvents::PointerClicked(const Pointer& at) { _state->clicks.OnNext(at); }
void PointerEvents::DragStarted(const Pointer& at) { _state->dragStarts.OnNext(at); }
void PointerEvents::Dragged(const Pointer& at) { _state->drags.OnNext(at); }
void PointerEvents::DragEnded(const Pointer& at) { _state->dragEnds.OnNext(at); }

}  // namespace Vandrel
