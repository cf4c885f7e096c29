#include "engine/application.h"
#include "analytics/event_catalogue.h"
#include "engine/preferences.h"
#include "signin/facebook_service.h"

namespace Vandrel::Users {

Observable<Unit> InitializeCrashlytics::Execute() {
    return Observable<Unit>::Start([notifyEvent = _notifyEvent] {
        static const char* const Running = "RunUnderWay";
        static bool marked = false;  // a start that is tried again is the same run
        if (std::exchange(marked, true)) return;
        if (Preferences::GetInt(Running)) notifyEvent->Execute(Analytics::AnalyticsEventsProvider::Crash());
        Preferences::SetInt(Running, 1);
        Application::Quitting().Subscribe(ForTheProcess, [] { Preferences::SetInt(Running, 0); });
    });
}

}  // namespace Vandrel::Users
