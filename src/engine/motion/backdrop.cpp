/*
 * Fades a canvas group in when enabled, and out again along with the leaving state of an animator
 * beside it. OnEnabled picks that animator; without one, OnLateUpdate leaves the alpha alone.
 */
#include "engine/backdrop.h"

#include "engine/animator.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "streams/scheduler.h"

namespace Vandrel {

constexpr double Comes = 0.12;  // seconds

void Backdrop::OnEnabled() {
    _popup = {};
    _since = Clock::Now();
    // If several neighbours have the state, the last one counts.
    if (const Ref<SceneObject> around = Object()->Parent())
        for (const Ref<SceneObject>& beside : around->Children())
            if (const Ref<Animator> animator = beside->Get<Animator>(); animator && animator->HasState(_leaving)) _popup = animator;
    if (!_popup) return;
    _group = Object()->GetOrAdd<CanvasGroup>();
    _group->SetAlpha(0);
}

void Backdrop::OnLateUpdate() {
    if (!_popup || !_group) return;
    const double come = std::min((Clock::Now() - _since).TotalSeconds() / Comes, 1.0);
    // Fully come and a quarter into leaving, alpha is 0.75; the clamp keeps it from dropping below
    // 0.
    _group->SetAlpha(float(_popup->Is(_leaving) ? come * (1 - std::min(double(_popup->NormalisedTime()), 1.0)) : come));
}

}  // namespace Vandrel
