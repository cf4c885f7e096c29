#pragma once

#include "engine/controls.h"
#include "streams/subject.h"
#include "streams/time.h"

namespace Vandrel::Board {

// Tells how far the finger has gone to the right since it was put down, and whether that was a swipe: long enough, and
// quick.
class SwipeArea : public Control {
public:
    void SetCanDrag(std::function<bool()> canDrag) { _canDrag = std::move(canDrag); }  // none: always

protected:
    Observable<float> Drags() const { return _dragged; }  // stage units
    virtual void Swiped(float distance) = 0;

private:
    bool CanDrag() const { return !_canDrag || _canDrag(); }
    bool WantsDrag(Vec2) const override { return CanDrag(); }
    void DragStarted(const Pointer& at) override;
    void Dragged(const Pointer& at) override;
    void DragEnded(const Pointer& at) override;

    float _swipeDistance = Field("swipeDistance", &_swipeDistance, 10.0f);  // stage units
    float _swipeMilliseconds = Field("swipeMilliseconds", &_swipeMilliseconds, 500.0f);
    std::function<bool()> _canDrag;
    Subject<float> _dragged;
    float _start = 0, _lastDragDelta = 0;
    TimeSpan _startDragTime;
};

// Throws dice: the further, the harder.
class DragVertical final : public SwipeArea {
public:
    struct Swipe {
        bool up = false;
        float distance = 0;  // stage units
    };
    Observable<float> OnDragVertical() const { return Drags(); }
    Observable<Swipe> OnSwipe() const { return _swiped; }

private:
    void Swiped(float distance) override { _swiped.OnNext({distance < 0, std::abs(distance)}); }
    Subject<Swipe> _swiped;
};

// Turns pages.
class DragHorizontal final : public SwipeArea {
public:
    Observable<float> OnDragHorizontal() const { return Drags(); }
    Observable<bool> OnSwipe() const { return _swiped; }  // true: to the next page, by a finger that goes to the left

private:
    void Swiped(float distance) override { _swiped.OnNext(distance < 0); }
    Subject<bool> _swiped;
};

}  // namespace Vandrel::Board
