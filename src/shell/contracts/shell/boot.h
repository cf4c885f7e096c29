#pragma once

#include "streams/observable.h"

namespace Vandrel::Shell {

// The steps of the start, in their order. Wiring only says what exists; whatever must happen before the first screen (a
// module that starts to listen, a first request) belongs to one of these.
enum class BootStep {
    Engine,  // frame rate, what to do when memory is short
    Views,   // the main navigator and the entry view
    AccountEvents,
    Analytics,  // its listener
    FirstEvents,
    Shop,
    LocalNotifications,
    CoreGameplay,
    Idols,
    Onboarding,
    Gameplay,
    Missions,
    InGameNotifications,
    MissionEvents,
    TempleTrial,
    Collectibles,
};

// Brings the game up, a few steps a frame. The first screen starts it.
//
//     Boot::At(BootStep::Onboarding, ShowSteps);
//
// A step that fails is logged and stops the start: the player sees why nothing goes on, and can try that step again.
class Boot {
public:
    static void At(BootStep step, std::function<void()> run);  // in the order given, before the start
    static void Start();                                       // once; later calls change nothing
    static Observable<Unit> Finished();                        // one item, at once if it is over
};

}  // namespace Vandrel::Shell
