#include "commands.h"
#include "engine/tour.h"
#include "modes/register.h"
#include "wiring.h"

namespace {

// One that was won is shown before the next spin.
bool UseNewWheel() {
    using Vandrel::Tour;
    return Tour::Tap("Temple/Equip") || Tour::Tap("NewSkin/Equip");
}

// A category that may be chosen has to be.
bool ChooseCategory() { return Vandrel::Tour::Tap("RouletteView/Choice/Box/Play") || Vandrel::Tour::Tap("RouletteView/Choice/Box/Sports"); }

const Wiring roulettes("roulettes", [] {
    Vandrel::Modes::Roulettes::RegisterRoulettes();
    AddWayOn(UseNewWheel);
    AddWayOut(ChooseCategory);
});

}  // namespace
