#pragma once

#include "engine/control.h"
#include "streams/observable.h"

namespace Vandrel {

// Raw pointer events on an object, whatever other controls it has. Down and up go to the same object; a drag starts
// after a small distance.
class PointerEvents : public Control {
public:
    PointerEvents();
    ~PointerEvents() override;
    Observable<Pointer> Downs() const;
    Observable<Pointer> Clicks() const;
    Observable<Pointer> DragStarts() const;
    Observable<Pointer> Drags() const;
    Observable<Pointer> DragEnds() const;

private:
    bool WantsDrag(Vec2 direction) const override;
    void PointerDown(const Pointer& at) override;
    void PointerClicked(const Pointer& at) override;
    void DragStarted(const Pointer& at) override;
    void Dragged(const Pointer& at) override;
    void DragEnded(const Pointer& at) override;
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Vandrel
