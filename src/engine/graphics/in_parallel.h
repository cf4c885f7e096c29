#pragma once

#include "graphics/raster.h"

namespace Vandrel {

// f(0) to f(count - 1), shared with threads that stay for the next time; the first exception comes back when all have ended.
// One caller at a time, and none from within f. Answers how long the caller only waited for the others, in milliseconds.
double InParallel(std::size_t count, const std::function<void(std::size_t)>& f);

// A large area in stripes, each by whichever core is free.
double InStripes(const PixelArea& area, const std::function<void(const PixelArea&)>& paint);

}  // namespace Vandrel
