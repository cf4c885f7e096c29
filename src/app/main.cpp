#include <cstdio>

#include "commands.h"

int main(int count, char** words) {
    Arguments arguments(words + 1, words + count);
    const std::map<std::string, int (*)(Arguments)> commands{{"play", Play}, {"preview", Preview}, {"tour", Tours}, {"check", Check}, {"frames", Frames}, {"home-time", HomeTime}};
    auto command = arguments.empty() ? commands.end() : commands.find(arguments[0]);
    if (command != commands.end()) arguments.erase(arguments.begin());
    else command = commands.find("play");
    try {
        return command->second(std::move(arguments));
    } catch (const std::exception& e) {
        std::fprintf(stderr, "vandrel: %s\n", e.what());
        return 1;
    }
}
