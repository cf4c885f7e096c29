#include "engine/scene.h"
#include "popups/default_popup.h"
#include "popups/spinner.h"
#include "shell/view_providers.h"
#include "ui/parts.h"

namespace Vandrel::Ui {

void RegisterPopups() {
    Classes::Component<DefaultPopupView>("DefaultPopupView");
    Classes::Component<SpinnerLoadingView>("SpinnerLoadingView");
    Shell::AddView<DefaultPopupView>("DefaultPopup", "popups");
    Shell::AddView<SpinnerLoadingView>("SpinnerLoadingView", "popups");
}

}  // namespace Vandrel::Ui
