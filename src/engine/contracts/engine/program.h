#pragma once

#include "streams/time.h"

namespace Vandrel {

// There is no desktop to open a window on, or it refuses one.
class NoWindow : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// The running program: window or pixels in memory, one clock, one scene. There is one at a time.
class Program {
public:
    struct Options {
        bool window = false;        // false: the same picture in memory only
        int width = 0, height = 0;  // pixels; 0: 540 x 960, or a window as suits the screen
        std::string title = "Vandrel";
        std::string icon;  // a sprite
        std::string data;  // the player's folder; empty: nothing is kept
        std::string assets = "assets";
        std::string baked;       // folder of the baked pictures and sounds; empty: beside the program
        std::uint64_t seed = 0;  // of the random source; 0: another one each time
        DateTime utc;            // the calendar at the start; the empty date: the machine's
        std::string version = "1.0.0";
        std::string identifier = "vandrel.trivia";
        std::string launchLink;
        bool development = false;
    };
    explicit Program(const Options& options);  // may throw NoWindow
    ~Program();                                // tells whoever listens that it ends, then takes the scene down
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;
    static const Options& Started();  // what the running one was started with, `baked` filled in

    // Frames in real time until the window is closed, a signal comes or the game asks for its end.
    void Run();
    // One frame by hand: the clock moves by that much, and stands still while work is under way. Undrawn frames are
    // for those who only want to know what happens.
    void Step(TimeSpan passed, bool draw = true);
    void Advance(TimeSpan time, bool draw = false);  // in frames of at most 50 ms
    bool QuitAsked() const;
    void Shoot(const std::string& pngPath) const;  // the scene as it is now, also after undrawn frames
    double PaintAll() const;                       // the whole screen anew; how many milliseconds it took

private:
    void Frame(bool draw);
    struct Inside;
    std::unique_ptr<Inside> _inside;
};

}  // namespace Vandrel
