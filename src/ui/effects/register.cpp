#include "effects/components.h"
#include "effects/mesh_effects.h"
#include "effects/on_gui_utils.h"
#include "effects/shaders_demo.h"
#include "register_parts.h"
#include "engine/scene.h"

namespace Vandrel::Ui {

void RegisterEffects() {
    using namespace UiEffects;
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

}  // namespace Vandrel::Ui
