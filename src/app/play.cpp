#include "commands.h"
#include "start.h"

using Vandrel::Program;
using Vandrel::TimeSpan;

// Headless, the game runs in real time until it is told to end, or for --seconds of game time as fast as it can.
int Play(Arguments arguments) {
    Program::Options options = TakeProgramOptions(arguments);
    options.title = "Ferrimundo";
    options.icon = "art/cat";
    options.window = !TakeFlag(arguments, "--headless");
    options.launchLink = TakeOption(arguments, "--link");
    const std::string seconds = TakeOption(arguments, "--seconds");
    const std::string screen = TakeOption(arguments, "--open");  // a template in place of the game
    RefuseRest(arguments);

    Program program(options);
    StartGame();
    if (screen.empty()) BeginGame();
    else Open(screen);
    if (seconds.empty()) program.Run();
    else program.Advance(TimeSpan::FromSeconds(std::stod(seconds)));
    return 0;
}
