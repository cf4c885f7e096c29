/*
 * Computes easing curves over progress from 0 to 1 and applies them to ranges of numbers and
 * vectors. The plain curves take progress as given. Halves, FromTo, FromDist and the InOut that
 * takes two curves clamp it before a curve sees it.
 */
#include "foundation/easings.h"

namespace Vandrel {
namespace {

using Plain = float (*)(float);

float Clamped(float x) { return x < 0 ? 0 : std::min(x, 1.0f); }
// Each half is stretched to its own 0..1 and scaled to half the height: QuadInOut at 0.25 is
// QuadIn(0.5) * 0.5 = 0.125, and at 0.75 it is 0.5 + QuadOut(0.5) * 0.5 = 0.875.
float Halves(float t, Plain in, Plain out) { return t < 0.5f ? in(Clamped(t * 2)) * 0.5f : 0.5f + out(Clamped((t - 0.5f) * 2)) * 0.5f; }

}  // namespace

float Easings::Linear(float t) { return t; }
float Easings::QuadIn(float t) { return t * t; }
float Easings::QuadOut(float t) { return -(t - 2) * t; }
float Easings::QuadInOut(float t) { return Halves(t, QuadIn, QuadOut); }
float Easings::CubicIn(float t) { return t * t * t; }
float Easings::CubicOut(float t) { return CubicIn(t - 1) + 1; }
float Easings::CubicInOut(float t) { return Halves(t, CubicIn, CubicOut); }
float Easings::QuartIn(float t) { return t * t * t * t; }
// An even power of t - 1 is positive, hence the subtraction from 1 where the odd powers add 1.
float Easings::QuartOut(float t) { return 1 - QuartIn(t - 1); }
float Easings::QuartInOut(float t) { return Halves(t, QuartIn, QuartOut); }
float Easings::QuintIn(float t) { return t * t * t * t * t; }
float Easings::QuintOut(float t) { return QuintIn(t - 1) + 1; }
float Easings::QuintInOut(float t) { return Halves(t, QuintIn, QuintOut); }
float Easings::SineIn(float t) { return 1 - std::cos(t * 1.5707964f); }
float Easings::SineOut(float t) { return std::sin(t * 3.1415927f * 0.5f); }
float Easings::SineInOut(float t) { return Halves(t, SineIn, SineOut); }
float Easings::ExpoIn(float t) { return std::exp2((t - 1) * 10); }
float Easings::ExpoOut(float t) { return 1 - std::exp2(t * -10); }
float Easings::ExpoInOut(float t) { return Halves(t, ExpoIn, ExpoOut); }
// Progress above 1 would put a negative number under the root and give NaN.
float Easings::CircIn(float t) { return 1 - std::sqrt(1 - t * t); }
float Easings::CircOut(float t) { return std::sqrt(1 - (t - 1) * (t - 1)); }
float Easings::CircInOut(float t) { return Halves(t, CircIn, CircOut); }

float Easings::FromTo(float a, float b, float t, const Curve& easing) { return a + easing(Clamped(t)) * (b - a); }
Vec2 Easings::FromTo(Vec2 a, Vec2 b, float t, const Curve& easing) { return a + (b - a) * easing(Clamped(t)); }
float Easings::FromDist(float a, float d, float t, const Curve& easing) { return a + d * easing(Clamped(t)); }
Vec2 Easings::FromDist(Vec2 a, Vec2 d, float t, const Curve& easing) { return a + d * easing(Clamped(t)); }

float Easings::InOut(float t, const Curve& easeIn, const Curve& easeOut) { return InOut(0.5f, 0.5f, t, easeIn, easeOut); }
// The curves meet at (tmid, fmid). With tmid 0.25 and fmid 0.5, t = 0.625 gives 0.5 + easeOut(0.5)
// * 0.5. Keep tmid below 1, as the second part divides by 1 - tmid.
float Easings::InOut(float tmid, float fmid, float t, const Curve& easeIn, const Curve& easeOut) {
    if (t < tmid) return fmid * easeIn(Clamped(t / tmid));
    return fmid + easeOut(Clamped((t - tmid) / (1 - tmid))) * (1 - fmid);
}

}  // namespace Vandrel
