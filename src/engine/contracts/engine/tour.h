#pragma once

#include "engine/program.h"
#include "engine/ref.h"

namespace Vandrel {

class SceneObject;

// Plays the program as a person would, from text files with a step a line, headless and as fast as the machine allows.
//
//     see "Play"            waits until it is visible: a text on screen or an object's name; * stands for anything,
//                           and "Popup/Play" is one below another
//     gone "Play"
//     tap "Play"            waits until it can be tapped, then touches its middle
//     tap "Play" 3          and touches that place again in each of the next frames, whatever lies there by then
//     drag "List" 0 400     from its middle, in stage units
//     type "me@example.org" into the field that has the focus; \n is Enter, \t is Tab
//     back                  the back key
//     wait 2.5              seconds of game time
//     later 5d              sets the calendar forward (d, h, m or s), and with it that of the program's own server; what is
//                           counting down on the screen doesn't notice until it is opened again
//     away 40m              the game lies in the background for so long, then comes back
//     window 540 1170       has so many pixels from now on
//     expect "Coins" >= 120 the text of that object; also = != < <= > and `has`
//     shot home             home.png in the folder for pictures
//     restart               ends the program as a kill would, and starts it again on the same data
//     monkey 2000           that many random taps, drags and back keys; the scene is painted now and then
//
// A waiting step gives up after 20 s of game time; one of the program's own, 20 s after the last thing that it tapped, and
// what it taps again and again counts once.
class Tour {
public:
    struct Setting {
        std::string shots;  // folder for pictures; empty: `shot` draws nothing
        std::uint64_t seed = 1;
        int firstLine = 1;  // where to go on after a restart
    };
    // What the steps act on.
    struct Stage {
        std::function<void()> frame;                         // one coarse frame, not drawn
        std::function<void(const std::string& path)> shoot;  // draws the scene into a picture
        std::function<void(int nextLine)> restart;           // doesn't return
    };

    // A step of the program's own. Called each frame until it answers true; what it throws fails the tour.
    using Command = std::function<bool(const std::vector<std::string>& words)>;
    static void AddCommand(const std::string& name, Command run);
    // For such commands. False: it can't be tapped now, or isn't seen.
    static bool Tap(const Ref<SceneObject>& object);
    static bool Tap(const std::string& words);
    static bool Sees(const std::string& words);
    static bool Do(const std::vector<std::string>& words);  // another command, once

    // Plays one file's text. Empty: all went well; else where it failed, why, and what was on screen.
    static std::string Play(const std::string& file, const std::string& text, const Setting& setting, const Stage& stage);

    // The program's `tour` command: [--shots DIR] [--jobs N] FILE... Each file gets a process of its own, in which
    // `start` brings up the game. With a data folder they play one after the other on the same data; without one each
    // begins with none. Returns the exit code.
    static int Main(const std::vector<std::string>& arguments, const Program::Options& options, const std::function<void()>& start);
};

}  // namespace Vandrel
