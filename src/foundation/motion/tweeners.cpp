/*
 * Animates a component's value along a curve kept in its fields. Values builds the stream, Applied
 * hands each item to Apply until Stop fires _stopped, and PlayWithSubscription drops the former
 * run before starting another, so that two never write at once.
 */
#include "foundation/tweeners.h"

#include "engine/scene.h"
#include "foundation/tween.h"
#include "spare/register.h"

namespace Vandrel {

AnimationCurve::AnimationCurve(const std::vector<float>& numbers) {
    // Refusing an empty list here lets Evaluate and AsEasing use the first and last key unchecked.
    if (numbers.empty() || numbers.size() % 4) throw std::runtime_error("a curve needs keys of four numbers: time, value and two slopes");
    for (std::size_t i = 0; i < numbers.size(); i += 4) _keys.push_back({numbers[i], numbers[i + 1], numbers[i + 2], numbers[i + 3]});
}

float AnimationCurve::Evaluate(float time) const {
    if (time <= _keys.front().time) return _keys.front().value;
    for (std::size_t i = 1; i < _keys.size(); ++i) {
        const Key &a = _keys[i - 1], &b = _keys[i];
        // Keys must come in ascending time. Two keys at one time make a step, and their pair is
        // always passed over, so span is not 0 below.
        if (time > b.time) continue;
        const float span = b.time - a.time;
        // Cubic Hermite interpolation; slopes are per unit of time, hence the factor span. Flat
        // keys (0, 0) and (2, 1) at time 1 give t = 0.5 and the value 0.5.
        const float t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.out + (3 * t2 - 2 * t3) * b.value + (t3 - t2) * span * b.in;
    }
    return _keys.back().value;
}

std::function<float(float)> AnimationCurve::AsEasing() const {
    // Scaling by the last key's time lets progress 1 reach the end of a curve of another length.
    // The copy outlives the temporary curve in Values.
    return [curve = *this](float progress) { return curve.Evaluate(curve._keys.back().time * progress); };
}

template <class T>
Tweener<T>::Tweener(T from, T to) : _from(Field("from", &_from, from)), _to(Field("to", &_to, to)) {}

template <class T>
void Tweener<T>::OnCreated() {
    if (_playOnAwake || _playNow) PlayWithSubscription();
}

template <class T>
Observable<T> Tweener<T>::Values() const {
    const std::function<float(float)> there = AnimationCurve(_curve).AsEasing();
    Observable<T> round = RxTween::Make(_from, _to, _duration, there);
    // The way back runs the same curve in reverse instead of swapping the ends, which would change
    // the shape of an uneven curve.
    if (_pingPong) round = round.Concat(RxTween::Make(_from, _to, _duration, [there](float t) { return there(1 - t); }));
    // The delay stands outside Repeat, so a loop goes through it once.
    return RxTween::BeginWith(_from, _startDelay).Concat(_loop ? round.Repeat() : round);
}

template <class T>
Observable<Unit> Tweener<T>::Applied(const Observable<T>& values) {
    return values.DoOnSubscribe([this] { _isPlaying = true; })
        .TakeUntil(_stopped.AsObservable())
        .Do([this](const T& value) { Apply(value); })
        .AsUnit()
        .BoundTo(*this);
}

template <class T>
Observable<Unit> Tweener<T>::Play() {
    return Applied(Values());
}

template <class T>
void Tweener<T>::PlayWithSubscription() {
    _run.Dispose();
    Play().Subscribe(_run);
}

template <class T>
void Tweener<T>::Stop() {
    _isPlaying = false;
    _stopped.OnNext();
}

template class Tweener<float>;
template class Tweener<Vec2>;
template class Tweener<Colour>;

void ScaleTweener::Apply(const Vec2& value) { Object()->SetScale(value); }

void RegisterTweeners() {
    Classes::Component<ScaleTweener>("ScaleTweener");
    RegisterSpareTweeners();
}

}  // namespace Vandrel
