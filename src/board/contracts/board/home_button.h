#pragma once

#include "streams/observable.h"

namespace Vandrel::Board {

// A button beside the board: on one of the two racks or below them. The board's screen makes each as soon as its template
// exists, from its level on (assets/Board/HomeRacks.tmpl says which, where and when), shows it and takes it away again.
// Its template has `UI/Bay` or `UI/SideButtonGold` at the top, and there the component that implements this.
class IHomeButton {
public:
    virtual ~IHomeButton() = default;
    // Asked each time the board comes to rest, and heard until the buttons leave: whether there is anything to tap for now.
    // Give the first answer at once, from what is known; a later one lets the button come or go by itself.
    virtual Observable<bool> ShouldShow() = 0;
    // The buttons leave: a level is entered.
    virtual void Hide() {}
};

}  // namespace Vandrel::Board
