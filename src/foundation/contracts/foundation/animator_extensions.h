#pragma once

#include "engine/animator.h"

namespace Vandrel {

// Sets the trigger when subscribed; one item when the state that follows has played. Every wait on an animator ends, see
// engine/animator.h.
Observable<Unit> SetTriggerAndAwaitCompletion(const Ref<Animator>& animator, const std::string& trigger, const std::string& targetStateName);

}  // namespace Vandrel
