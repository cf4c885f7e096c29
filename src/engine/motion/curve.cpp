/*
 * Turns the progress of a motion, 0 to 1, into how far it is between its first and second value.
 * Shaped picks the course and leaves easing to Eased, which only Line uses.
 */
#include "motion/curve.h"

namespace Vandrel {

namespace {

constexpr float Turn = 6.2831853f;

float Out(float p) { return 1 - (1 - p) * (1 - p) * (1 - p); }
// Overshoots: about 1.1 at p = 0.58, then back to 1.
float BackOut(float p) {
    float q = p - 1;
    return 1 + 2.70158f * q * q * q + 1.70158f * q * q;
}
// Reaches 1 at 0.5, dips to 0.82 at 0.65 and to 0.94 at 0.9.
float Bounce(float p) {
    if (p < 0.5f) return 4 * p * p;
    if (p < 0.8f) return 1 - (p - 0.5f) * (0.8f - p) * 8;
    return 1 - (p - 0.8f) * (1 - p) * 6;
}

}  // namespace

float Eased(Ease ease, float p) {
    if (p <= 0) return 0;
    if (p >= 1) return 1;
    switch (ease) {
        case Ease::Linear: return p;
        case Ease::In: return p * p * p;
        case Ease::Out: return Out(p);
        case Ease::InOut: return p * p * (3 - 2 * p);
        // BackOut mirrored, so it first dips below 0.
        case Ease::BackIn: return 1 - BackOut(1 - p);
        case Ease::BackOut: return BackOut(p);
        case Ease::Bounce: return Bounce(p);
    }
    return p;
}

float Shaped(Shape shape, Ease ease, float times, float p) {
    p = std::clamp(p, 0.0f, 1.0f);
    // Fades the swings: 0.25 at half time, 0 at the end.
    float left = (1 - p) * (1 - p);
    switch (shape) {
        case Shape::Line: return Eased(ease, p);
        // The explicit 0 ends it at the first value even if `times` isn't whole.
        case Shape::Wave: return p >= 1 ? 0 : (1 - std::cos(Turn * times * p)) / 2;
        case Shape::Sway: return p >= 1 ? 0 : std::sin(Turn * times * p);
        case Shape::Shake: return std::sin(Turn * times * p) * left;
        case Shape::Spring: return 1 - std::cos(Turn * times * p) * left;
        case Shape::Hop: return 4 * p * (1 - p);
    }
    return 0;
}

}  // namespace Vandrel
