/*
 * Turns animator playback into streams that can be waited for, and moves animations to a given
 * point. A null animator counts as finished in the two waiting functions, while the two setters
 * need a real object.
 */
#include "foundation/animator_extensions.h"

namespace Vandrel {

Observable<Unit> SetTriggerAndAwaitCompletion(const Ref<Animator>& animator, const std::string& trigger, const std::string& targetStateName) {
    // Defer puts off the null check and the trigger until someone subscribes, so the trigger fires
    // once per subscription.
    return Observable<Unit>::Defer([=] {
        if (!animator) return Observable<Unit>::Return(Unit());
        animator->SetTrigger(trigger);
        return animator->WaitPlayed(targetStateName);
    });
}

Observable<Unit> OnExit(const Ref<Animator>& animator) { return animator ? animator->WaitCurrent() : Observable<Unit>::Return(Unit()); }

void SetTimeForCurrentClip(const Ref<Animator>& animator, float percent, int layer) {
    const std::string state = animator->CurrentState(layer);
    if (!state.empty()) animator->Play(state, percent);
}
void SetTimeForAnimations(const Ref<ClipPlayer>& player, float percent) { player->SetTime(percent); }

}  // namespace Vandrel
