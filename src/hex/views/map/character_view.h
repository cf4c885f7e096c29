#pragma once

#include "engine/animator.h"
#include "engine/object.h"

namespace Vandrel::Hex {

// The cat on the map.
class CharacterView final : public Component {
public:
    // behind: how many of its siblings are drawn before it, where it stands
    void SetStartingPosition(Vec2 at, int behind);
    void UpdatePosition(Vec2 to, int behind);  // it jumps, over everything
    void DropIn() { _clips->Play("DropIn").Subscribe(_jump); }

private:
    float _movementDuration = Field("movementDuration", &_movementDuration, 0.5f);
    Ref<ClipPlayer> _clips = Field("clips", &_clips);
    Ref<SceneObject> _here = Field("here", &_here);  // around its feet
    Disposer _jump;
};

}  // namespace Vandrel::Hex
