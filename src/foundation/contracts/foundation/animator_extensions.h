#pragma once

#include "engine/animator.h"

namespace Vandrel {

// Sets the trigger when subscribed; one item when the state that follows has played. Every wait on an animator ends, see
// engine/animator.h.
Observable<Unit> SetTriggerAndAwaitCompletion(const Ref<Animator>& animator, const std::string& trigger, const std::string& targetStateName);

// One item when what plays now is left.
Observable<Unit> OnExit(const Ref<Animator>& animator);
// Jumps to that part of what plays now: 0 to 1.
void SetTimeForCurrentClip(const Ref<Animator>& animator, float percent, int layer = 0);
void SetTimeForAnimations(const Ref<ClipPlayer>& player, float percent);

}  // namespace Vandrel
