#pragma once

#include "engine/log.h"

namespace Vandrel {

// Lines below this don't go to standard error: players see only what they can do something about.
void SetLeastLogged(Severity severity);

}  // namespace Vandrel
