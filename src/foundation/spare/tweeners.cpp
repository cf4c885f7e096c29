#include "spare/tweeners.h"

#include "engine/graphics.h"
#include "engine/object.h"
#include "foundation/tween.h"

namespace Vandrel {

void AlphaTweener::PlayReverse() {
    _run.Dispose();
    Applied(RxTween::BeginWith(_to, _startDelay).Concat(RxTween::Make(_to, _from, _duration, AnimationCurve(_curve).AsEasing()))).Subscribe(_run);
}

void AlphaTweener::Apply(const float& value) {
    for (const Ref<Graphic>& graphic : Object()->GetAll<Graphic>()) graphic->SetAlpha(value);
}

void CanvasGroupTweener::Apply(const float& value) { Object()->Get<CanvasGroup>()->SetAlpha(value); }
void RotationTweener::Apply(const float& value) { Object()->SetRotation(value); }
void PositionTweener::Apply(const Vec2& value) { Object()->SetLocalPosition(value); }

void UIColorTweener::Apply(const Colour& value) {
    for (const Ref<Graphic>& graphic : Object()->GetAll<Graphic>()) graphic->SetTint(value);
}

}  // namespace Vandrel
