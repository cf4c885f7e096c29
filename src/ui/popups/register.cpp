#include "engine/scene.h"
#include "popups/default_popup.h"
#include "popups/small_popups.h"
#include "popups/spinner.h"
#include "shell/view_providers.h"
#include "ui/parts.h"

namespace Vandrel::Ui {

void RegisterPopups() {
    Classes::Component<DefaultPopupView>("DefaultPopupView");
    Classes::Component<SpinnerLoadingView>("SpinnerLoadingView");
    Shell::AddView<DefaultPopupView>("DefaultPopup", "popups");
    Shell::AddView<SpinnerLoadingView>("SpinnerLoadingView", "popups");

    Classes::Component<WinMatchPopupView>("WinMatchPopupView");
    Classes::Component<TimeOutPopupView>("TimeOutPopupView");
    Classes::Component<HelpPopupView>("HelpPopupView");
    Shell::AddView<WinMatchPopupView>("WinMatchPopupView", "popups");
    Shell::AddView<TimeOutPopupView>("TimeOutPopupView", "popups");
}

}  // namespace Vandrel::Ui
