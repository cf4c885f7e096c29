#include "engine/scene.h"
#include "foundation/wiring.h"
#include "popups/default_popup.h"
#include "popups/message_popups.h"
#include "register_parts.h"
#include "shell/view_providers.h"
#include "ui/loading_spinner.h"

namespace Vandrel::Ui {
namespace {

class LoadingSpinner final : public ILoadingSpinner {
public:
    void Show() override { Shell::NavigationService::ShowSpinnerLoadingView(); }
    void Hide() override { Shell::NavigationService::HideSpinnerLoadingView(); }
};

}  // namespace

void RegisterPopups() {
    Classes::Component<DefaultPopupView>("DefaultPopupView");
    Shell::AddView<DefaultPopupView>("DefaultPopup", "popups");

    Singleton<MessagePopups>(ServiceProvider::MessagePopup, [] { return std::make_shared<MessagePopups>(); });
    Singleton<LoadingSpinner>(ServiceProvider::LoadingSpinner, [] { return std::make_shared<LoadingSpinner>(); });
}

}  // namespace Vandrel::Ui
