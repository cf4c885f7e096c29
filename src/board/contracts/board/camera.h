#pragma once

#include "engine/ref.h"
#include "streams/observable.h"

namespace Vandrel::Board {

// The board's camera is the position of its scroll view: 1 shows the board's top, 0 its start.
class ICameraView {
public:
    virtual ~ICameraView() = default;
    virtual Observable<Unit> CenterCamera() = 0;  // at once, on the pawn
    virtual void EnableCameraScroll(bool enable) = 0;
};

// The camera of the loaded board; absent before there is one, and after it was destroyed.
class CameraViewSlot {
public:
    void Set(const Ref<ICameraView>& view) { _view = view; }
    Ref<ICameraView> Get() const { return _view; }

private:
    Ref<ICameraView> _view;
};

}  // namespace Vandrel::Board
