/*
 * Fades a body in while it climbs 90 units into its place, in 0.2 seconds once the delay is over.
 */
#include "screen/rise.h"

#include "engine/object.h"
#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Leagues {

Observable<float> Rise(const Ref<CanvasGroup>& body, float delay) {
    const auto place = [body](float risen) {
        if (!body) return;
        body->SetAlpha(risen);
        body->Object()->SetAnchoredPosition({0, 90 * (risen - 1)});
    };
    // Done at the call, not at the subscription, so the body is already unseen and lowered while
    // the delay runs.
    place(0);
    return RxTween::Timer(delay).SelectMany([] { return RxTween::Make(0.0f, 1.0f, 0.2f, Easings::QuadOut); }).Do(place);
}

}  // namespace Vandrel::Leagues
