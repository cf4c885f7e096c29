#include "ui/register.h"

#include "register_parts.h"
#include "spare/register.h"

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
    RegisterSpare();
}

}  // namespace Vandrel::Ui
