#include "engine/scene.h"
#include "spare/effects/components.h"
#include "spare/effects/mesh_effects.h"
#include "spare/effects/on_gui_utils.h"
#include "spare/effects/shaders_demo.h"
#include "spare/register.h"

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
