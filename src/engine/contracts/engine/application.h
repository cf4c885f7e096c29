#pragma once

#include "streams/observable.h"

namespace Vandrel {

// What the program knows of itself and of the machine, and what the system tells it.
class Application {
public:
    static std::string Version();
    static std::string Identifier();
    static bool DevelopmentBuild();
    static std::string Platform();  // "Linux"
    static std::string DeviceModel();
    static std::string DeviceId();  // made once for this data folder
    static std::string Language();  // of the machine: "en"
    static std::string Region();    // "US"
    static void OpenUrl(const std::string& address);
    static Observable<std::string> PagesNotOpened();  // their addresses: this machine has no browser, or none that starts
    static void CopyToClipboard(const std::string& text);
    static std::string LaunchLink();  // given on the command line; empty: none
    static void SetFrameRate(int framesPerSecond);
    static void Quit();
    static void Fail(const std::string& why);  // it can't go on: this frame ends the program with that message

    static Observable<bool> Paused();  // true: hidden or minimised; false: back, be it to a game left open in sight
    static Observable<Unit> Quitting();
    static Observable<Unit> LowMemory();
    static float DeltaTime();  // seconds of this frame, scaled by the time scale
    static void SetTimeScale(float scale);
    static float TimeScale();
};

// One shared source, which a seed makes repeatable.
class Random {
public:
    static void Seed(std::uint64_t seed);
    static int Below(int end);               // 0 to end - 1
    static int Between(int first, int end);  // the end excluded
    static float Real(float from = 0, float to = 1);
    static std::string Guid();
};

}  // namespace Vandrel
