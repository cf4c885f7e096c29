#pragma once

#include "engine/geometry.h"

namespace Vandrel {

// Curves from progress (0 to 1) to eased progress. ExpoIn doesn't begin at 0 and ExpoOut doesn't end at 1, by 1/1024.
class Easings {
public:
    static float Linear(float t);
    static float QuadIn(float t);
    static float QuadOut(float t);
    static float QuadInOut(float t);
    static float CubicIn(float t);
    static float CubicOut(float t);
    static float CubicInOut(float t);
    static float QuartIn(float t);
    static float QuartOut(float t);
    static float QuartInOut(float t);
    static float QuintIn(float t);
    static float QuintOut(float t);
    static float QuintInOut(float t);
    static float SineIn(float t);
    static float SineOut(float t);
    static float SineInOut(float t);
    static float ExpoIn(float t);
    static float ExpoOut(float t);
    static float ExpoInOut(float t);
    static float CircIn(float t);
    static float CircOut(float t);
    static float CircInOut(float t);

    using Curve = std::function<float(float)>;
    // From a to b, and from a by the distance d; t is kept within 0 and 1.
    static float FromTo(float a, float b, float t, const Curve& easing);
    static Vec2 FromTo(Vec2 a, Vec2 b, float t, const Curve& easing);
    static float FromDist(float a, float d, float t, const Curve& easing);
    static Vec2 FromDist(Vec2 a, Vec2 d, float t, const Curve& easing);
    // One curve for the first half and one for the second; or split at progress tmid, where the value is fmid.
    static float InOut(float t, const Curve& easeIn, const Curve& easeOut);
    static float InOut(float tmid, float fmid, float t, const Curve& easeIn, const Curve& easeOut);
};

}  // namespace Vandrel
