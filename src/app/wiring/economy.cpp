#include "commands.h"
#include "economy/register.h"
#include "engine/tour.h"
#include "wiring.h"

static const Wiring economy("economy", [] {
    Vandrel::Economy::RegisterEconomy();
    // An idol that was found introduces itself.
    AddWayOn([] { return Vandrel::Tour::Tap("IdolAcquirePopup/Next") || Vandrel::Tour::Tap("IdolTutorialPopup/Go"); });
});
