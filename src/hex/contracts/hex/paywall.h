#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

// Gates on the board that ask for stars, won in the levels before them.
namespace Vandrel::Hex {

// One gate, as the player stands to it.
struct Paywall {
    int CurrentStars = 0, RequiredStars = 0, AtLevel = 0, LastLevelCompleted = 0, FromLevel = 0;
    bool ShouldBeUnlocked = false;  // it has come to be open since it was looked at last: that is to be seen
    int LevelWithStars = 0;         // a won level that has some left for it; 0: none
    bool IsCompleted() const { return LastLevelCompleted >= AtLevel || (CurrentStars >= RequiredStars && LastLevelCompleted >= AtLevel - 1); }
};

// Those that answer with a gate end without one where there is none.
class IPaywallService {
public:
    virtual ~IPaywallService() = default;
    virtual Observable<Paywall> GetPaywallAt(int level) = 0;
    virtual Observable<Paywall> GetPaywallForLevel(int level) = 0;  // that the level counts for, while it is shut or its opening wasn't seen
    virtual Observable<bool> CanMoveToTile(int level) = 0;
    // After each turn: whether a gate opens now, in sight. Whoever stands before a shut one is told what is missing.
    virtual Observable<bool> VerifyPaywallOnPlayerNextMovement() = 0;
    virtual Observable<Unit> ShowPaywallFeedbackWith(bool isCompleted, int atLevel) = 0;
};

// On the bus, between the board and the gate on the level's tile.
struct PaywallClickedEvent {
    int LevelNumber = 0;
};
struct UnlockPaywallEvent {
    int LevelNumber = 0;
};
struct UnlockPaywallFinishedEvent {};  // its animation has been played

}  // namespace Vandrel::Hex

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Hex::IPaywallService> PaywallService{"ServiceProvider.PaywallService"};
}
