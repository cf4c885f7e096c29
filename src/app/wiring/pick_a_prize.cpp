#include "commands.h"
#include "engine/tour.h"
#include "pick_a_prize/register.h"
#include "wiring.h"

namespace {

// A level with prizes is done as soon as the stall is left. A game that is under way has no way back but its own end.
bool LeaveStall() {
    using Vandrel::Tour;
    for (const char* button : {"GotIt", "Back", "GiveUp", "Thanks", "Take", "Collect", "One", "Two"})
        if (Tour::Tap(std::string("PickAPrizeView/") + button)) return true;
    return Tour::Sees("PickAPrizeView");  // it is dealing
}

const Wiring pickAPrize("pick_a_prize", [] {
    Vandrel::PickAPrize::RegisterPickAPrize();
    AddWayOn(LeaveStall);
});

}  // namespace
