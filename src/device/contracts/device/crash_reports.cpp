#include "device/crash_reports.h"

#include <cstdlib>

#include "engine/application.h"
#include "engine/preferences.h"

namespace Vandrel::Device {

bool CrashlyticsUtils::DidCrashInPreviousExecution() {
    static const char* const Running = "RunUnderWay";
    static const bool crashed = [] {
        const bool stillRunning = Preferences::GetInt(Running) != 0;
        Preferences::SetInt(Running, 1);
        Application::Quitting().Subscribe(ForTheProcess, [] { Preferences::SetInt(Running, 0); });
        return stillRunning;
    }();
    return crashed;
}

void CrashlyticsUtils::ForceNativeCrash() {
    DidCrashInPreviousExecution();
    Preferences::Save();
    std::abort();
}

}  // namespace Vandrel::Device
