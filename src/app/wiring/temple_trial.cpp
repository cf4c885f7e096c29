#include "wiring.h"

#include "modes/parts.h"

static const Wiring templeTrial("temple_trial", [] { Vandrel::Modes::TempleTrial::RegisterTempleTrial(); });
