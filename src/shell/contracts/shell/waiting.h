#pragma once

namespace Vandrel::Shell {

// As NavigationService::ShowSpinnerLoadingView, over a screen that isn't dimmed: where waits are short and many, it would flicker.
void ShowSpinnerOverBrightScreen();

}  // namespace Vandrel::Shell
