#pragma once

#include "streams/observable.h"

namespace Vandrel {

// Links that the program was started with while it was running already: the second one hands its link over and leaves.
Observable<std::string> ArrivedLinks();

}  // namespace Vandrel
