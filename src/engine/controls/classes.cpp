#include "controls/hands.h"
#include "engine/back_behaviour.h"
#include "engine/button.h"
#include "engine/dropdown.h"
#include "engine/pointer_events.h"
#include "engine/recycling_list.h"
#include "engine/scene.h"
#include "engine/scroll_view.h"
#include "engine/slider.h"
#include "engine/toggle.h"
#include "layout/layout_pass.h"

namespace Vandrel {

void RegisterControlClasses() {
    Classes::Component<PointerEvents>("PointerEvents");
    Classes::Component<Button>("Button");
    Classes::Component<Toggle>("Toggle");
    Classes::Component<ToggleGroup>("ToggleGroup");
    Classes::Component<Slider>("Slider");
    Classes::Component<TextInput>("TextInput");
    Classes::Component<Dropdown>("Dropdown");
    Classes::Component<ScrollView>("ScrollView");
    Classes::Component<RecyclingList>("RecyclingList");
    Classes::Component<BackBehaviour>("BackBehaviour");
    Classes::Component<LayoutGroup>("LayoutGroup");
    Classes::Component<LayoutElement>("LayoutElement");
    Classes::Component<Fitter>("Fitter");
    Hands::The();
    LayoutPass::Install();
}

}  // namespace Vandrel
