#pragma once

namespace Vandrel {

// What the frame loop and the window tell this part of the engine. Main thread only.
class System {
public:
    struct Facts {
        std::string version = "1.0.0";
        std::string identifier = "vandrel.trivia";
        bool development = false;
        std::string launchLink;
    };
    // Before the first frame of a program: SIGTERM and SIGINT ask for the program's end from now on, and frames keep time
    // for Application::DeltaTime and write changed preferences.
    static void Start(const Facts& facts);

    static void SetPaused(bool paused);  // hidden or minimised; preferences are written
    static bool IsPaused();
    static void Touched();  // by the player: after hours of nothing he is back, though no pause was told
    static void TellLowMemory();
    static void ThrowIfFailed();  // what Application::Fail was told
    static bool QuitAsked();      // by the game, the window or a signal: the loop ends after this frame
    // Tells whoever listens to Application::Quitting, then writes preferences. Call it while the scene still stands.
    static void Quit();

    static int FrameRate();  // wanted frames a second
    static float TimeScale();
    static void KeepPreferences();  // writes what changed
};

}  // namespace Vandrel
