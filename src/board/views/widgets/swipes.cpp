#include "views/widgets/swipes.h"

#include "streams/scheduler.h"

namespace Vandrel::Board {

constexpr float StageUnits = 204.8f;  // of a world unit

void SwipeArea::DragStarted(const Pointer& at) {
    if (!CanDrag()) return;
    _start = at.position.x;
    _lastDragDelta = 0;
    _startDragTime = Clock::Now();
}

void SwipeArea::Dragged(const Pointer& at) {
    if (!CanDrag()) return;
    _lastDragDelta = (at.position.x - _start) * StageUnits;
    _dragged.OnNext(_lastDragDelta);
}

void SwipeArea::DragEnded(const Pointer&) {
    if (!CanDrag() || (Clock::Now() - _startDragTime).TotalMilliseconds() > _swipeMilliseconds) return;
    if (std::abs(_lastDragDelta) >= _swipeDistance) Swiped(_lastDragDelta);
}

}  // namespace Vandrel::Board
