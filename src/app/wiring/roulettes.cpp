#include "modes/parts.h"
#include "ui/roulette_widget.h"
#include "wiring.h"

static const Wiring roulettes("roulettes", [] {
    Vandrel::Ui::Roulette::RegisterRouletteWidget();
    Vandrel::Modes::Roulettes::RegisterRoulettes();
    Vandrel::Modes::Roulettes::AddSpinCommand();
});
