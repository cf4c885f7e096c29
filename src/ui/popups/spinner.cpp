#include "popups/spinner.h"

#include "shell/global_objects.h"
#include "shell/navigation_service.h"
#include "ui/parts.h"

namespace Vandrel::Ui {

std::shared_ptr<ILoadingSpinner> MakeLoadingSpinner() { return std::make_shared<LoadingSpinner>(); }

void LoadingSpinner::Show() {
    if (Shell::NavigationService::IsActive<SpinnerLoadingView>()) return;
    Shell::NavigateOptions options;
    options.type = Shell::NavigationType::OVERLAY;
    Shell::Navigate(Shell::NavigationService::GetOrCreateInstance<SpinnerLoadingView>(), Shell::UnityGlobalObjectsProvider::GetMainNavigator(), options);
}

void LoadingSpinner::Hide() {
    if (Shell::NavigationService::IsActive<SpinnerLoadingView>()) Shell::NavigationService::GetOrCreateInstance<SpinnerLoadingView>()->Close();
}

}  // namespace Vandrel::Ui
