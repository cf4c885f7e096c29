#include "popups/spinner.h"

#include "shell/global_objects.h"
#include "shell/navigation_service.h"

namespace Vandrel::Ui {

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
