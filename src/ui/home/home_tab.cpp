#include "home/home_tab.h"

#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "foundation/analytic_event.h"
#include "shell/view_providers.h"

namespace Vandrel::Ui {

bool HomeTab::Open() const { return bool(Shell::ViewSettingsProvider::GetViewPrefab(_view)); }
bool HomeTab::SwitchedOn() const { return _switch.empty() || ServiceProvider::ProvideOverrideableGameSettings()->GetBool(_switch, _byDefault); }
void HomeTab::Show(bool current) { _look->Show(!Open() ? "Shut" : current ? "On" : "Off"); }


void HomeTab::ShowClosed() {
    if (_lock) _lock->SetTrigger("closed");
    EventsProvider::NotifyEvent()->Execute(AnalyticEvent::With(AnalyticType::Navigation, "coming_soon_view"));
}

}  // namespace Vandrel::Ui
