#include "spare/teleport.h"

#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Board {

Observable<Unit> TeleportEffect::Animate(Vec2 from, Vec2 to) {
    return Observable<Unit>::Defer([self = Ref<TeleportEffect>(this), from, to] {
        self->Object()->SetWorldPosition(from);
        self->Object()->SetActive(true);
        return self->_animator->WaitPlayed("TeleportEffectIn")
            .ContinueWith(self->Move(from, to))
            .ContinueWith([self] { return self->_animator->WaitPlayed("TeleportEffectOut"); })
            .Do([self] { self->Object()->SetActive(false); });
    });
}

Observable<Unit> TeleportEffect::Move(Vec2 from, Vec2 to) {
    return RxTween::Make(from, to, 1, Easings::Linear)
        .Do([self = Ref<TeleportEffect>(this)](Vec2 at) { self->Object()->SetWorldPosition(at); })
        .TakeLast()
        .AsUnit()
        .Do([self = Ref<TeleportEffect>(this)] { self->_animator->SetTrigger("done"); });
}

}  // namespace Vandrel::Board
