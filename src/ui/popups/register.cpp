#include "engine/scene.h"
#include "foundation/wiring.h"
#include "popups/default_popup.h"
#include "popups/message_popups.h"
#include "popups/spinner.h"
#include "register_parts.h"
#include "shell/view_providers.h"

namespace Vandrel::Ui {

void RegisterPopups() {
    Classes::Component<DefaultPopupView>("DefaultPopupView");
    Classes::Component<SpinnerLoadingView>("SpinnerLoadingView");
    Shell::AddView<DefaultPopupView>("DefaultPopup", "popups");
    Shell::AddView<SpinnerLoadingView>("SpinnerLoadingView", "popups");

    Singleton<MessagePopups>(ServiceProvider::MessagePopup, [] { return std::make_shared<MessagePopups>(); });
    Singleton<LoadingSpinner>(ServiceProvider::LoadingSpinner, [] { return std::make_shared<LoadingSpinner>(); });
}

}  // namespace Vandrel::Ui
