#pragma once

#include "streams/observable.h"
#include "streams/time.h"

namespace Vandrel::Ui {

// What `UI/Bay` and `UI/SideButtonGold` are: a picture to tap, with a pill at its foot that says what it has to offer.
class IBay {
public:
    virtual ~IBay() = default;
    virtual Observable<Unit> Tapped() const = 0;

    // The pill, until something else is shown.
    virtual void ShowPlain() = 0;                       // none: a game is under way
    virtual void ShowFree(bool forAVideo = false) = 0;  // green; for a video violet, with the film
    // The time that is left, as long as somebody listens. One unit when it is over.
    virtual Observable<Unit> ShowWaiting(TimeSpan left) = 0;  // pale, like the picture; can be tapped all the same
    virtual Observable<Unit> ShowOffer(TimeSpan left) = 0;    // dark: until it is over

    // Free ones hop now and then, one at a time on the whole screen: the board says when.
    virtual bool IsReady() const = 0;
    virtual void Hop(int times = 1) = 0;
};

}  // namespace Vandrel::Ui
