#include "popups/spinner.h"

#include "shell/global_objects.h"
#include "shell/navigation_service.h"
#include "ui/parts.h"

namespace Vandrel::Ui {

std::shared_ptr<ILoadingSpinner> MakeLoadingSpinner() { return std::make_shared<LoadingSpinner>(); }

// The service's view is on a stack, perhaps under another screen, or has left for good.
void LoadingSpinner::Show() {
    const Ref<SpinnerLoadingView> spinner = Shell::NavigationService::GetOrCreateInstance<SpinnerLoadingView>();
    if (spinner->HasNavigator()) return;
    Shell::NavigateOptions options;
    options.type = Shell::NavigationType::OVERLAY;
    Shell::Navigate(spinner, Shell::UnityGlobalObjectsProvider::GetMainNavigator(), options);
}

void LoadingSpinner::Hide() {
    const Ref<SpinnerLoadingView> spinner = Shell::NavigationService::GetOrCreateInstance<SpinnerLoadingView>();
    if (spinner->HasNavigator()) spinner->Close();
}

}  // namespace Vandrel::Ui
