#pragma once

#include "engine/animator.h"
#include "engine/object.h"

namespace Vandrel::Board {

class TeleportEffect final : public Component {
public:
    Observable<Unit> Animate(Vec2 from, Vec2 to);  // world positions
    Observable<Unit> Move(Vec2 from, Vec2 to);

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"TeleportEffectIn", "TeleportEffectOut"}};
};

}  // namespace Vandrel::Board
