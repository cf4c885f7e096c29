#pragma once

#include "engine/program.h"

namespace Vandrel {

// The program without a window, with the game's own assets and the same luck each time.
inline Program::Options Headless() {
    Program::Options options;
    options.assets = HOUSE_ASSETS;
    options.seed = 1;
    return options;
}

}  // namespace Vandrel
