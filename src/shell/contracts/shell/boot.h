#pragma once

#include "streams/observable.h"

namespace Vandrel::Shell {

// The steps of the start, in their order. Wiring only says what exists; whatever must happen before the first screen (a
// module that starts to listen, a first request) belongs to one of these.
enum class BootStep {
    Engine,  // frame rate, the bus between features
    Storage,
    Translator,
    Audio,
    Views,  // the main navigator and the entry view
    AccountEvents,
    Analytics,  // its listener
    FirstEvents,
    Metrics,
    UserResources,
    Lives,
    AnotherChance,
    Shop,
    Wallet,
    Rewards,
    RescueRush,
    LocalNotifications,
    CoreGameplay,
    Idols,
    Questions,
    GoalPopups,
    Onboarding,
    HexAttempts,
    Gameplay,
    RewardBar,
    Missions,
    Downloads,
    CollectibleTopics,
    InGameNotifications,
    MissionEvents,
    PickAPrize,
    Events,
    TempleTrial,
    Collectibles,
    VisibilityByToggle,
    DeleteAccount,
};

// Brings the game up, a few steps a frame. The first screen starts it.
//
//     Boot::At(BootStep::RewardBar, [] { ProgressHudModule::Initialize(); });
//
// A step that fails is logged and stops the start: the player sees why nothing goes on, and can try that step again.
class Boot {
public:
    static void At(BootStep step, std::function<void()> run);  // in the order given, before the start
    static void Start();                                       // once; later calls change nothing
    static Observable<Unit> Finished();                        // one item, at once if it is over
};

}  // namespace Vandrel::Shell
