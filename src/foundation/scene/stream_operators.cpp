/*
 * Limits a button's clicks to the first in each span of seconds.
 */
#include "foundation/stream_operators.h"

#include "engine/button.h"

namespace Vandrel {

Observable<Unit> OnClickThrottleFirst(const Ref<Button>& button, float seconds) {
    return button->Clicked().ThrottleFirst(TimeSpan::FromSeconds(seconds));
}

}  // namespace Vandrel
