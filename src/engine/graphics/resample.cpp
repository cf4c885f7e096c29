/*
 * Changes the size of a part of a picture in two passes, first across and then down. An AxisPlan
 * holds, for each pixel of the result along one axis, which source pixels it takes and with what
 * weights; Stretched and Sliced build one by calling Add for pixel after pixel. Resample takes a
 * plan for each axis and works in whole numbers, relying on the weights of every part adding up to
 * exactly 1 << 14.
 */
#include "graphics/resample.h"

#pragma GCC optimize("O3")

namespace Vandrel {

// One pixel with a 32 bit lane for each channel, so that all four are weighed at once.
typedef std::uint32_t Four __attribute__((vector_size(16)));

// Appends one part, covering from..to of a source that is `limit` long. Its weights go to the end
// of the shared list, and the part remembers where they start.
void AxisPlan::Add(float from, float to, float limit) {
    constexpr int One = 1 << 14;
    from = std::clamp(from, 0.0f, limit), to = std::clamp(to, from, limit);
    Part part{0, 0, int(weights.size())};
    const int last = std::max(0, int(std::ceil(limit)) - 1);
    if (to - from >= 1) {
        // reduced: the average of the stretch
        part.first = std::min(int(from), last);
        float sum = 0;
        for (int i = part.first; i < to && i <= last; ++i) {
            const float share = (std::min(to, i + 1.0f) - std::max(from, float(i))) / (to - from);
            if (share <= 0 && i > part.first) break;
            // Each weight is the difference of two rounded running sums, so rounding errors don't
            // pile up: three equal shares become 5461, 5462 and 5461, together 16384.
            const int now = int(sum * One + 0.5f);
            sum += share;
            weights.push_back(std::uint16_t(int(sum * One + 0.5f) - now));
            ++part.count;
        }
    } else {
        // enlarged: between the two nearest middles
        const float middle = (from + to) / 2 - 0.5f;
        part.first = std::clamp(int(std::floor(middle)), 0, last);
        // For the stretch 1.0 to 1.5 the middle is 0.75: the first pixel gets 4096, the second
        // 12288.
        const float far = std::clamp(middle - part.first, 0.0f, 1.0f);
        const bool two = part.first < last && far > 0;
        weights.push_back(std::uint16_t(two ? One - int(far * One) : One));
        if (two) weights.push_back(std::uint16_t(int(far * One)));
        part.count = two ? 2 : 1;
    }
    int sum = 0;
    for (int i = 0; i < part.count; ++i) sum += weights[part.weights + i];
    // The first weight takes whatever is missing, so that an even colour keeps its value.
    weights[part.weights] = std::uint16_t(weights[part.weights] + One - sum);
    parts.push_back(part);
}

AxisPlan AxisPlan::Stretched(float from, int to) {
    AxisPlan plan;
    const float step = from / std::max(to, 1);
    for (int i = 0; i < to; ++i) plan.Add(i * step, (i + 1) * step, from);
    return plan;
}

// Borders keep their size times the scale, and the middle is stretched or repeated between them.
// The scale must be above zero.
AxisPlan AxisPlan::Sliced(float from, float start, float end, float scale, int to, bool repeat) {
    AxisPlan plan;
    // borders that don't fit shrink together
    const float room = std::min(1.0f, to / std::max((start + end) * scale, 0.001f));
    const float startTo = start * scale * room, endFrom = to - end * scale * room;
    // The least values keep the divisions and fmod below from meeting a zero.
    const float middle = std::max(from - start - end, 0.001f), span = std::max(endFrom - startTo, 0.001f);
    auto back = [&](float at) {
        if (at <= startTo) return startTo > 0 ? at / startTo * start : 0;
        if (at >= endFrom) return endFrom < to ? from - (to - at) / (to - endFrom) * end : from;
        if (repeat) return start + std::fmod((at - startTo) / scale, middle);
        return start + (at - startTo) / span * middle;
    };
    for (int i = 0; i < to; ++i) {
        // Where a repeated middle starts over, the end falls before the beginning; the pixel then
        // takes its usual width of 1 / scale from there.
        const float a = back(float(i)), b = back(i + 1.0f);
        plan.Add(a, b > a ? b : a + 1 / scale, from);
    }
    return plan;
}

// x and y are the upper left of the part in the source. Rows past the bottom repeat the last one,
// but columns aren't checked: the plan across must fit.
Bitmap Resample(const Bitmap& source, int x, int y, const AxisPlan& across, const AxisPlan& down) {
    const int width = int(across.parts.size()), height = int(down.parts.size());
    Bitmap result(width, height);
    if (!width || !height) return result;
    // Rows of the source, reduced across once each, kept as 16 bit while the rows of the result need them.
    using Wide = std::vector<std::uint16_t>;
    std::map<int, Wide> rows;
    auto row = [&](int index) -> const Wide& {
        Wide& wide = rows[index];
        if (!wide.empty()) return wide;
        wide.resize(std::size_t(width) * 4);
        const std::uint32_t* from = source.px.data() + std::size_t(std::min(y + index, source.height - 1)) * source.width + x;
        for (int i = 0; i < width; ++i) {
            const AxisPlan::Part& part = across.parts[i];
            Four sum{};  // 14 bits of fraction
            for (int k = 0; k < part.count; ++k) {
                const std::uint32_t p = from[part.first + k];
                sum += Four{p & 255, p >> 8 & 255, p >> 16 & 255, p >> 24} * std::uint32_t(across.weights[part.weights + k]);
            }
            // Rounded to 7 bits of fraction, 255 becomes 32640 and fits in 16 bits.
            sum = (sum + (1 << 6)) >> 7;  // 7 bits of it stay
            for (int c = 0; c < 4; ++c) wide[std::size_t(i) * 4 + c] = std::uint16_t(sum[c]);
        }
        return wide;
    };
    std::vector<std::uint32_t> sums(std::size_t(width) * 4);
    for (int j = 0; j < height; ++j) {
        const AxisPlan::Part& part = down.parts[j];
        // Half of 1 << 21, for rounding: 7 bits from the first pass and 14 from the weights are
        // shifted out at the end.
        std::fill(sums.begin(), sums.end(), 1u << 20);
        for (int k = 0; k < part.count; ++k) {
            const std::uint32_t weight = down.weights[part.weights + k];
            const std::uint16_t* wide = row(part.first + k).data();
            for (std::size_t i = 0; i < sums.size(); ++i) sums[i] += wide[i] * weight;
        }
        std::uint32_t* to = result.px.data() + std::size_t(j) * width;
        for (int i = 0; i < width; ++i) {
            const std::uint32_t* s = &sums[std::size_t(i) * 4];
            to[i] = s[0] >> 21 | s[1] >> 21 << 8 | s[2] >> 21 << 16 | s[3] >> 21 << 24;
        }
        // a repeated middle goes back: keep what is near only
        const int next = j + 1 < height ? down.parts[j + 1].first : 0;
        while (!rows.empty() && rows.begin()->first < next) rows.erase(rows.begin());
    }
    // Opaque pixels average to opaque ones because the weights are exact. Otherwise the result is
    // searched, as the part taken may be opaque where the whole is not.
    result.opaque = source.opaque;
    if (!result.opaque) result.FindOpaque();
    return result;
}

}  // namespace Vandrel
