#include "logic/domain/waiting.h"

#include "shell/navigation_service.h"

namespace Vandrel::Board {

void ShowSpinner(bool waiting) {
    if (waiting) Shell::NavigationService::ShowSpinnerLoadingView();
    else Shell::NavigationService::HideSpinnerLoadingView();
}

}  // namespace Vandrel::Board
