#include "ui/register.h"

#include "register_parts.h"

namespace Vandrel::Ui {

void RegisterUi() {
    RegisterPopups();
    RegisterLoading();
    RegisterHome();
    RegisterSettings();
    RegisterWidgets();
    RegisterLevelPopups();
    RegisterTutorials();
    RegisterNarrativeSlides();
    RegisterOnboarding();
}

}  // namespace Vandrel::Ui
