#pragma once

#include "streams/time.h"

namespace Vandrel {

// In real time, between two frames: hands out results as they come, so that requests that follow one another don't each wait
// for a frame.
void RestUntilNextFrame(TimeSpan time);

}  // namespace Vandrel
