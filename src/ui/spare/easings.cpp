/*
 * Maps progress p through one of thirty curves or returns it unchanged. Interpolate splits the
 * enum's number into a family and a variant. In holds one formula per family, and the other two
 * variants are derived from it, so a change there alters all three.
 */
#include "spare/easings.h"

namespace Vandrel::Ui::Easings {
namespace {

constexpr double pi = 3.14159265358979;

// Four parabolas that meet at height 1: at 4 / 11 the first gives 121 * 16 / 121 / 16 = 1.
double BounceOut(double x) {
    if (x < 4 / 11.0) return 121 * x * x / 16;
    if (x < 8 / 11.0) return 363 / 40.0 * x * x - 99 / 10.0 * x + 17 / 5.0;
    if (x < 9 / 10.0) return 4356 / 361.0 * x * x - 35442 / 1805.0 * x + 16061 / 1805.0;
    return 54 / 5.0 * x * x - 513 / 25.0 * x + 268 / 25.0;
}

// How each family begins; the other curves are the same from the other end, or both halves together.
double In(int family, double p) {
    switch (family) {
        case 0: return p * p;
        case 1: return p * p * p;
        case 2: return p * p * p * p;
        case 3: return p * p * p * p * p;
        case 4: return 1 - std::cos(p * pi / 2);
        case 5: return 1 - std::sqrt(std::max(0.0, 1 - p * p));
        // Without the test for 0 this curve would start at 2 to the power of -10, about 0.001.
        case 6: return p == 0 ? 0 : std::exp2(10 * (p - 1));
        case 7: return std::sin(13 * pi / 2 * p) * std::exp2(10 * (p - 1));
        case 8: return p * p * p - p * std::sin(p * pi);
        default: return 1 - BounceOut(1 - p);
    }
}

}  // namespace

float Interpolate(float p, Functions function) {
    const int number = int(function) - 1;
    if (number < 0 || function > Functions::BounceEaseInOut) return p;
    // CubicEaseOut is 5, so number is 4, family 1 and the variant 1: p = 0.5 gives 1 - 0.125 =
    // 0.875.
    const int family = number / 3;
    switch (number % 3) {
        case 0: return float(In(family, p));
        case 1: return float(1 - In(family, 1 - double(p)));
        default: return float(p < 0.5f ? In(family, 2 * double(p)) / 2 : 1 - In(family, 2 - 2 * double(p)) / 2);
    }
}

}  // namespace Vandrel::Ui::Easings
