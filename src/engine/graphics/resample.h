#pragma once

#include "graphics/raster.h"

namespace Vandrel {

// Along one axis: what part of the picture each pixel of the result shows, as a sum of its pixels.
struct AxisPlan {
    struct Part {
        int first = 0, count = 0, weights = 0;  // weights: where they begin
    };
    std::vector<Part> parts;
    std::vector<std::uint16_t> weights;  // of 1 << 14 a part

    // The whole length `from` drawn over `to` pixels.
    static AxisPlan Stretched(float from, int to);
    // The ends keep their size, times `scale`; the middle is stretched, or repeated at its own size.
    static AxisPlan Sliced(float from, float startBorder, float endBorder, float scale, int to, bool repeat);

private:
    void Add(float from, float to, float limit);
};

// A picture at another size: every pixel is the average of what lies under it; enlarged, it stays smooth.
Bitmap Resample(const Bitmap& source, int x, int y, const AxisPlan& across, const AxisPlan& down);

}  // namespace Vandrel
