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

const Wiring roulettes("roulettes", [] {
    Vandrel::Modes::Roulettes::RegisterRoulettes();
    AddWayOn(UseNewWheel);
});

}  // namespace
