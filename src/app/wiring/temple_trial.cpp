#include "commands.h"
#include "engine/tour.h"
#include "modes/register.h"
#include "wiring.h"

static const Wiring templeTrial("temple_trial", [] {
    Vandrel::Modes::TempleTrial::RegisterTempleTrial();
    Vandrel::Modes::TempleTrial::AddCrackCommand();
    AddWayOut([] { return Vandrel::Tour::Tap("TempleQuit/Leave"); });
});
