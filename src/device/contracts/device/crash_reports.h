#pragma once

namespace Vandrel::Device {

// Whether the last run ended properly.
class CrashlyticsUtils {
public:
    static bool DidCrashInPreviousExecution();    // the first call marks this run as under way
    [[noreturn]] static void ForceNativeCrash();  // for developers, to see what is told of it
};

}  // namespace Vandrel::Device
