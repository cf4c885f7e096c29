#pragma once

#include "engine/animator.h"

namespace Vandrel {

// What only moves ends with a press anywhere: it is then where it would have come to.
//
//   EndedByPress(RxTween::Make(0, 1, 2, Easings::CubicOut), 1).Subscribe(_view, [this](float done) { Turn(done); });
Observable<float> EndedByPress(const Observable<float>& motion, float last);

// One item when the state has played or was cut short.
Observable<Unit> PlayedOrPressed(const Ref<Animator>& animator, const std::string& state);

// One item when that time has passed or was cut short.
Observable<Unit> PassedOrPressed(double seconds);

}  // namespace Vandrel
