#include "spare/effects/triangulator.h"

#include <limits>

namespace Vandrel::UiEffects {
namespace {

float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

float SignedArea(const std::vector<Vec2>& corners) {
    float doubled = 0;
    for (std::size_t i = 0, before = corners.size() - 1; i < corners.size(); before = i++) doubled += Cross(corners[before], corners[i]);
    return doubled / 2;
}

bool IsInside(Vec2 a, Vec2 b, Vec2 c, Vec2 p) { return Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0 && Cross(b - a, p - a) >= 0; }

// Whether the triangle at these three places of the outline that is left can be cut off.
bool IsEar(const std::vector<Vec2>& corners, const std::vector<int>& left, std::size_t u, std::size_t v, std::size_t w) {
    const Vec2 a = corners[left[u]], b = corners[left[v]], c = corners[left[w]];
    if (Cross(b - a, c - a) < std::numeric_limits<float>::denorm_min()) return false;
    for (std::size_t p = 0; p < left.size(); ++p)
        if (p != u && p != v && p != w && IsInside(a, b, c, corners[left[p]])) return false;
    return true;
}

}  // namespace

std::vector<int> Triangulate(const std::vector<Vec2>& corners) {
    std::vector<int> indices, left;
    if (corners.size() < 3) return indices;
    for (std::size_t i = 0; i < corners.size(); ++i) left.push_back(int(i));
    if (SignedArea(corners) <= 0) std::reverse(left.begin(), left.end());

    std::size_t v = left.size() - 1;
    for (std::size_t tries = 2 * left.size(); left.size() > 2;) {
        if (--tries == 0) return indices;
        const std::size_t u = v < left.size() ? v : 0;
        v = u + 1 < left.size() ? u + 1 : 0;
        const std::size_t w = v + 1 < left.size() ? v + 1 : 0;
        if (!IsEar(corners, left, u, v, w)) continue;
        indices.insert(indices.end(), {left[u], left[v], left[w]});
        left.erase(left.begin() + std::ptrdiff_t(v));
        tries = 2 * left.size();
    }
    std::reverse(indices.begin(), indices.end());
    return indices;
}

}  // namespace Vandrel::UiEffects
