#pragma once

#include "engine/component.h"
#include "streams/subject.h"

namespace Vandrel {

class CanvasGroup;
class Graphic;

// A curve through keys: time, value, slope before, slope after.
class AnimationCurve {
public:
    explicit AnimationCurve(const std::vector<float>& numbers);  // four a key; throws without a key
    float Evaluate(float time) const;
    // Its progress over the whole of its time: the easing that a tween takes.
    std::function<float(float)> AsEasing() const;

private:
    struct Key {
        float time, value, in, out;
    };
    std::vector<Key> _keys;
};

// Components that move one property of their object between two values, as the template's fields say.
template <class T>
class Tweener : public Component {
public:
    // Sets the property with each frame; one item a frame. The caller owns the subscription.
    Observable<Unit> Play();
    // The same, owned by this component; what it had started before stops where it is.
    void PlayWithSubscription();
    void PlayNow() { PlayWithSubscription(); }
    void Stop();  // nothing is reset
    bool IsPlaying() const { return _isPlaying; }

    void OnCreated() override;

protected:
    Tweener(T from, T to);
    virtual void Apply(const T& value) = 0;
    // Held on the start for the delay, there, back when it ping-pongs, and again when it loops.
    Observable<T> Values() const;
    Observable<Unit> Applied(const Observable<T>& values);

    T _from, _to;
    std::vector<float> _curve = Field("curve", &_curve, std::vector<float>{0, 0, 0, 1, 1, 1, 1, 0});
    bool _pingPong = Field("pingPong", &_pingPong, false);
    bool _loop = Field("loop", &_loop, false);
    float _startDelay = Field("startDelay", &_startDelay, 0.0f);
    float _duration = Field("duration", &_duration, 1.0f);
    bool _playOnAwake = Field("playOnAwake", &_playOnAwake, true);
    bool _playNow = Field("playNow", &_playNow, false);

    bool _isPlaying = false;
    Subject<Unit> _stopped;
    Disposer _run;
};

using FloatTweener = Tweener<float>;
using VectorTweener = Tweener<Vec2>;
using ColorTweener = Tweener<Colour>;

class ScaleTweener : public VectorTweener {
public:
    ScaleTweener() : VectorTweener({1, 1}, {1.5f, 1.5f}) {}

protected:
    void Apply(const Vec2& value) override;
};

// Lets templates name these classes.
void RegisterTweeners();

}  // namespace Vandrel
