#include "foundation/impatience.h"

#include "engine/input.h"
#include "streams/time.h"

namespace Vandrel {
namespace {

// After the press itself, so that it never reaches what comes up because of it.
Observable<Unit> Pressed() { return Input::Presses().ObserveOnMainThread().AsUnit(); }

}  // namespace

Observable<float> EndedByPress(const Observable<float>& motion, float last) {
    return motion.TakeUntil(Pressed()).Concat(Observable<float>::Return(last));
}

Observable<Unit> PlayedOrPressed(const Ref<Animator>& animator, const std::string& state) {
    const auto pressed =
        Pressed().Where([animator, state] { return animator && animator->Is(state); }).TakeOne().Do([animator, state] { animator->Play(state, 1); });
    return Race(animator->WaitPlayed(state), pressed);
}

Observable<Unit> PassedOrPressed(double seconds) { return Race(Timer(TimeSpan::FromSeconds(seconds)), Pressed().TakeOne()); }

}  // namespace Vandrel
