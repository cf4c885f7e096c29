/*
 * Offers streams of frame time and arithmetic on streams of numbers over time. The time streams
 * rest on RxTween. The RxMath functions take differences of neighbours, one fewer than the items,
 * and divide or multiply them by a time step; the Integrate ones also add up the products.
 */
#include "spare/frame_time.h"

#include "engine/application.h"
#include "foundation/tween.h"

namespace Vandrel {
namespace {

using Numbers = RxMath::Numbers;

Numbers Differences(const Numbers& xs) {
    return xs.Pairwise([](float before, float now) { return now - before; });
}
float Over(float x, float t) { return x / t; }
float Times(float x, float t) { return x * t; }
Numbers Summed(const Numbers& xs) {
    return xs.Scan([](float sum, float x) { return sum + x; });
}

}  // namespace

Observable<float> TimeFactory::Timeline() { return RxTween::Timeline(); }

Observable<TimeFactory::Pair> TimeFactory::AccumTimeline() {
    // Frames of 0.1 and 0.2 give (0.1, 0.1) and (0.2, 0.3).
    return Timeline().Scan(Pair(0, 0), [](const Pair& sum, float delta) { return Pair(delta, sum.second + delta); });
}

Observable<TimeFactory::Pair> TimeFactory::Timer(float time) {
    if (time <= 0) return Observable<Pair>::Empty();
    // The stream ends without an item for the full time: 1 second in frames of 0.4 gives 0, 0.4
    // and 0.8.
    return RxTween::TimeSinceTweenStart().StartWith(0).TakeWhile([time](float elapsed) { return elapsed < time; }).Select([time](float elapsed) {
        return Pair(elapsed, time);
    });
}

// Items are paired by position, so both streams must run in step: 1 and 4 at the moments 0 and 2
// give 1.5.
Numbers RxMath::Derive(const Numbers& xs, const Numbers& ts) { return Differences(xs).Zip(Differences(ts), Over); }
Numbers RxMath::DeriveWithDelta(const Numbers& xs, float dt) {
    return Differences(xs).Select([dt](float x) { return x / dt; });
}
Numbers RxMath::DeriveWithUnityDelta(const Numbers& xs) {
    return Differences(xs).Select([](float x) { return x / Application::DeltaTime(); });
}
// The first delta has no difference to go with; skipping it pairs the second delta with the step
// from the first item to the second.
Numbers RxMath::DeriveWithDeltas(const Numbers& xs, const Numbers& dts) { return Differences(xs).Zip(dts.Skip(1), Over); }

Numbers RxMath::Integrate(const Numbers& xs, const Numbers& ts) { return Summed(Differences(xs).Zip(Differences(ts), Times)); }
Numbers RxMath::IntegrateWithDelta(const Numbers& xs, float dt) {
    return Summed(Differences(xs).Select([dt](float x) { return x * dt; }));
}
Numbers RxMath::IntegrateWithUnityDelta(const Numbers& xs) {
    return Summed(Differences(xs).Select([](float x) { return x * Application::DeltaTime(); }));
}
Numbers RxMath::IntegrateWithDeltas(const Numbers& xs, const Numbers& dts) { return Summed(Differences(xs).Zip(dts.Skip(1), Times)); }

}  // namespace Vandrel
