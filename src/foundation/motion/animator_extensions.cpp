#include "foundation/animator_extensions.h"

namespace Vandrel {

Observable<Unit> SetTriggerAndAwaitCompletion(const Ref<Animator>& animator, const std::string& trigger, const std::string& targetStateName) {
    return Observable<Unit>::Defer([=] {
        if (!animator) return Observable<Unit>::Return(Unit());
        animator->SetTrigger(trigger);
        return animator->WaitPlayed(targetStateName);
    });
}

}  // namespace Vandrel
