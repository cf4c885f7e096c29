#pragma once

#include "streams/observable.h"

namespace Vandrel::Board {

// A popup with pages to swipe through. It starts on the first one each time.
class ITutorialPopupView {
public:
    virtual ~ITutorialPopupView() = default;
    virtual void Show() = 0;
    virtual Observable<Unit> Hide() = 0;
    virtual Observable<Unit> OnClosed() const = 0;  // each time the player is through with it
};

}  // namespace Vandrel::Board
