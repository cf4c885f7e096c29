#include "ui_effects/register.h"

#include "engine/scene.h"
#include "ui_effects/components.h"
#include "ui_effects/mesh_effects.h"
#include "ui_effects/on_gui_utils.h"
#include "ui_effects/shaders_demo.h"

namespace Vandrel::UiEffects {

void RegisterUiEffects() {
    Classes::Component<VandImage>("VandImage");
    Classes::Component<VandImage>("ImageMirror");
    Classes::Component<UIMeshMask>("UIMeshMask");
    Classes::Component<UIStroke>("UIStroke");
    Classes::Component<UIGradient>("UIGradient");
    Classes::Component<FixedGridLayoutGroup>("FixedGridLayoutGroup");
    Classes::Component<Polygon>("Polygon");
    Classes::Component<NonDrawingGraphic>("NonDrawingGraphic");
    Classes::Component<Rotator>("Rotator");
    Classes::Component<HsvlExposer>("HsvlExposer");
    Classes::Component<MaterialPropertyChanger>("MaterialPropertyChanger");
    Classes::Component<PositionLerper>("PositionLerper");
    Classes::Component<ShadersUIDemo>("ShadersUIDemo");
    Classes::Component<DebugLabel>("DebugLabel");
}

}  // namespace Vandrel::UiEffects
