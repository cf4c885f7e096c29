#include "wiring.h"

#include "ui/register.h"

static const Wiring ui("ui", [] { Vandrel::Ui::RegisterUi(); });
