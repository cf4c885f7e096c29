/*
 * Hands Fallback a paywall gateway that never holds the player back: every question gets a fixed
 * answer at once, and feedback completes without showing anything.
 */
#include "wiring.h"

#include "board/gateways.h"
#include "foundation/wiring.h"

namespace Vandrel {
namespace {

// Levels that ask for stars before the pawn may walk on: none does.
const Observable<Unit> done = Observable<Unit>::Return({});
const Observable<bool> yes = Observable<bool>::Return(true);
const Observable<bool> no = Observable<bool>::Return(false);

struct OpenWay final : Board::IFlowPaywallGateway {
    Observable<bool> CanMoveToTileLevel(int) override { return yes; }
    Observable<bool> ShouldUnlockNextPaywall() override { return no; }
    // No level number can exceed the largest int, so a caller that compares levels with it finds
    // the next paywall out of reach.
    Observable<int> GetNextPaywallLevel() override { return Observable<int>::Return(std::numeric_limits<int>::max()); }
    Observable<Unit> ShowPaywallFeedbackWith(bool, int) override { return done; }
    Observable<bool> IsNextPaywallUnlocked() override { return yes; }
};

const Neutral hex([] { Fallback<OpenWay>(ServiceProvider::FlowPaywallGateway); });

}  // namespace
}  // namespace Vandrel
