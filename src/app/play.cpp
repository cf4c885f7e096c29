#include <cstdio>
#include <filesystem>

#include "commands.h"
#include "engine/log_level.h"
#include "start.h"

using Vandrel::Program;
using Vandrel::SetLeastLogged;
using Vandrel::TimeSpan;
namespace fs = std::filesystem;

namespace {

// For those who have no desktop at hand: a tour plays the first level, and leaves its pictures.
int PlayUnseen(const Program::Options& options, const std::string& reason) {
    const fs::path assets = fs::absolute(options.assets), pictures = fs::absolute(options.data) / "first_level";
    std::printf("No window can open here (%s), so the game plays its first level without one:\n", reason.c_str());
    const int result = Tours({"--shots", pictures, "--assets", assets, (assets / "../tours/first_level.tour").lexically_normal()});
    if (result == 0) std::printf("Its pictures are in %s\n", pictures.c_str());
    std::printf("A window needs a desktop, X11 or Wayland: start the game from a terminal there.\n");
    return result;
}

}  // namespace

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

    if (options.window && !options.development) SetLeastLogged(Vandrel::Severity::Error);
    try {
        Program program(options);
        StartGame();
        if (screen.empty()) BeginGame();
        else Open(screen);
        if (seconds.empty()) program.Run();
        else program.Advance(TimeSpan::FromSeconds(std::stod(seconds)));
        return 0;
    } catch (const Vandrel::NoWindow& fault) {
        return PlayUnseen(options, fault.what());
    }
}
