#include "analytics/event_catalogue.h"
#include "device/crash_reports.h"
#include "signin/facebook_service.h"

namespace Vandrel::Users {

Observable<Unit> InitializeCrashlytics::Execute() {
    return Observable<Unit>::Start([notifyEvent = _notifyEvent] {
        static bool told = false;  // a start that is tried again is the same run
        if (!std::exchange(told, true) && Device::CrashlyticsUtils::DidCrashInPreviousExecution())
            notifyEvent->Execute(Analytics::AnalyticsEventsProvider::Crash());
    });
}

}  // namespace Vandrel::Users
