/*
 * Builds streams of values that move from one end to another over scaled game time. Timeline gives
 * each frame's time, TimeSinceTweenStart sums it, and Tween turns the sum into eased progress for
 * the ComputeValue of its type. A time scale of 0 therefore holds a tween where it is.
 */
#include "foundation/tween.h"

#include "engine/application.h"

namespace Vandrel {
namespace {

// Progress of each frame below 1, then exactly 1.
template <class T>
Observable<T> Tween(T from, T to, float seconds, std::function<float(float)> easing) {
    // The frame that reaches the end is replaced by an exact 1, so the last value doesn't depend
    // on frame length: 1 second in frames of 0.4 gives 0.4, 0.8, 1. A duration of 0 never gets to
    // the division.
    return RxTween::TimeSinceTweenStart()
        .TakeWhile([seconds](float time) { return time < seconds; })
        .Select([seconds](float time) { return time / seconds; })
        .Concat(Observable<float>::Return(1))
        .Select([=](float progress) { return RxTween::ComputeValue(from, to, easing(progress)); });
}

// Clamped because an easing may overshoot: from 200 to 250 at progress 1.2 is 260, which would
// wrap around in eight bits.
std::uint8_t Channel(std::uint8_t from, std::uint8_t to, float progress) {
    return static_cast<std::uint8_t>(std::clamp(std::lround(RxTween::ComputeValue(float(from), float(to), progress)), 0l, 255l));
}

}  // namespace

Observable<float> RxTween::Timeline() {
    return EveryUpdate().Select([](TimeSpan passed) { return static_cast<float>(passed.TotalSeconds()) * Application::TimeScale(); });
}

Observable<float> RxTween::TimeSinceTweenStart() {
    return Timeline().Scan(0.0f, [](float sum, float delta) { return sum + delta; });
}

Observable<float> RxTween::Make(float initialValue, float finalValue, float seconds, std::function<float(float)> easing) {
    return Tween(initialValue, finalValue, seconds, std::move(easing));
}
Observable<Vec2> RxTween::Make(Vec2 initialValue, Vec2 finalValue, float seconds, std::function<float(float)> easing) {
    return Tween(initialValue, finalValue, seconds, std::move(easing));
}
Observable<Colour> RxTween::Make(Colour initialValue, Colour finalValue, float seconds, std::function<float(float)> easing) {
    return Tween(initialValue, finalValue, seconds, std::move(easing));
}

Observable<float> RxTween::Timer(float seconds) {
    // Emits once, at the end: the last sum below the duration, or 0 if no frame stayed below it.
    return TimeSinceTweenStart().TakeWhile([seconds](float time) { return time < seconds; }).TakeLast().DefaultIfEmpty(0);
}

float RxTween::ComputeValue(float initialValue, float finalValue, float progress) { return initialValue + (finalValue - initialValue) * progress; }
Vec2 RxTween::ComputeValue(Vec2 initialValue, Vec2 finalValue, float progress) { return Vec2::Lerp(initialValue, finalValue, progress); }
Colour RxTween::ComputeValue(Colour a, Colour b, float progress) {
    return {Channel(a.r, b.r, progress), Channel(a.g, b.g, progress), Channel(a.b, b.b, progress), Channel(a.a, b.a, progress)};
}

}  // namespace Vandrel
