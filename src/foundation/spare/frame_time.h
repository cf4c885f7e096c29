#pragma once

#include "streams/observable.h"

namespace Vandrel {

// Streams of scaled frame time, in seconds.
class TimeFactory {
public:
    using Pair = std::pair<float, float>;
    static Observable<float> Timeline();      // of each frame
    static Observable<Pair> AccumTimeline();  // of each frame, and their sum
    // The time since the subscription, beside the whole: 0 at once, then each frame as long as it is below.
    static Observable<Pair> Timer(float time);
};

// Differences of neighbouring items over time, and their running sums.
class RxMath {
public:
    using Numbers = Observable<float>;
    static Numbers Derive(const Numbers& xs, const Numbers& ts);  // ts: the moments of xs
    static Numbers DeriveWithDelta(const Numbers& xs, float dt);
    static Numbers DeriveWithUnityDelta(const Numbers& xs);  // by the frame's time
    static Numbers DeriveWithDeltas(const Numbers& xs, const Numbers& dts);
    static Numbers Integrate(const Numbers& xs, const Numbers& ts);
    static Numbers IntegrateWithDelta(const Numbers& xs, float dt);
    static Numbers IntegrateWithUnityDelta(const Numbers& xs);
    static Numbers IntegrateWithDeltas(const Numbers& xs, const Numbers& dts);
};

}  // namespace Vandrel
