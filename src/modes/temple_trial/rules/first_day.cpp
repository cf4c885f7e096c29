#include "temple_trial/rules/first_day.h"

#include "backend/player_prefs.h"
#include "backend/server_time.h"
#include "temple_trial/rules/days.h"

namespace Vandrel::Modes::TempleTrial {

void FtueService::SetAsSeen() {
    if (!_prefs->HasKey(_key)) _prefs->Set(_key, WriteDate(_time->Today()));
}

bool FtueService::IsActive() const {
    return _isEnabled && (!_prefs->HasKey(_key) || ReadDate(_prefs->GetString(_key, "")) == _time->Today());
}

}  // namespace Vandrel::Modes::TempleTrial
