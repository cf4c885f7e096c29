#include "home/home_tab.h"

#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "shell/view_providers.h"

namespace Vandrel::Ui {

bool HomeTab::IsThere() const {
    return Shell::ViewSettingsProvider::GetViewPrefab(_view) &&
           (_switch.empty() || ServiceProvider::ProvideOverrideableGameSettings()->GetBool(_switch, _byDefault));
}
void HomeTab::Show(bool current) { _look->Show(current ? "On" : "Off"); }

}  // namespace Vandrel::Ui
