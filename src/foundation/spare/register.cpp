#include "spare/register.h"

#include "engine/scene.h"
#include "spare/tweeners.h"

namespace Vandrel {

void RegisterSpareTweeners() {
    Classes::Component<AlphaTweener>("AlphaTweener");
    Classes::Component<CanvasGroupTweener>("CanvasGroupTweener");
    Classes::Component<PositionTweener>("PositionTweener");
    Classes::Component<RotationTweener>("RotationTweener");
    Classes::Component<UIColorTweener>("UIColorTweener");
}

}  // namespace Vandrel
