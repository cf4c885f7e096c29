#pragma once

#include "engine/geometry.h"
#include "streams/observable.h"

namespace Vandrel {

// Values that move from one to another, frame by frame, in scaled game time. Each subscription has its own clock.
//
//   RxTween::Make(0, 1, 0.3, Easings::QuadOut).Subscribe(_view, [this](float alpha) { _group->SetAlpha(alpha); });
//
// The last value is exactly what the easing gives for 1. Stopping a tween leaves things where they are.
class RxTween {
public:
    static Observable<float> Timeline();             // seconds of each frame
    static Observable<float> TimeSinceTweenStart();  // their sum

    static Observable<float> Make(float initialValue, float finalValue, float seconds, std::function<float(float)> easing);
    static Observable<Vec2> Make(Vec2 initialValue, Vec2 finalValue, float seconds, std::function<float(float)> easing);
    static Observable<Colour> Make(Colour initialValue, Colour finalValue, float seconds, std::function<float(float)> easing);

    // The value at once, and again after that time: holds the start of the tween that follows it.
    template <class T>
    static Observable<T> BeginWith(T value, float seconds) {
        return Timer(seconds).Select([value] { return value; }).StartWith(value);
    }
    static Observable<float> Timer(float seconds);

    static float ComputeValue(float initialValue, float finalValue, float progress);
    static Vec2 ComputeValue(Vec2 initialValue, Vec2 finalValue, float progress);
    static Colour ComputeValue(Colour initialValue, Colour finalValue, float progress);
};

}  // namespace Vandrel
