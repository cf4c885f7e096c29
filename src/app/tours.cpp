#include "commands.h"
#include "engine/tour.h"
#include "start.h"

// vandrel tour [--shots DIR] [--data DIR] [--seed N] [--jobs N] FILE...
int Tours(Arguments arguments) {
    const std::string data = TakeOption(arguments, "--data");  // never the player's own, unless asked for
    Vandrel::Program::Options options = TakeProgramOptions(arguments);
    options.data = data;
    // open Demo/Question: shows a template as a screen of its own
    Vandrel::Tour::AddCommand("open", [](const std::vector<std::string>& words) {
        Open(words.at(1));
        return true;
    });
    // start: the game from its first screen
    Vandrel::Tour::AddCommand("start", [](const std::vector<std::string>&) {
        BeginGame();
        return true;
    });
    AddAskCommand();
    AddWheelCommand();
    return Vandrel::Tour::Main(arguments, options, [] { StartGame(); });
}
