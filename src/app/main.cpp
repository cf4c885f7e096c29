#include <malloc.h>

#include <cstdio>

#include "commands.h"

#ifdef __SANITIZE_ADDRESS__
// The window's library looks for a desktop's message bus, and loses a few bytes where there is none.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus-1.so"; }
#endif

constexpr const char* Help = R"(vandrel [--data DIR] [--size WIDTHxHEIGHT] [--link ADDRESS]
  plays the game. Progress is kept in DIR, by default ~/.local/share/vandrel; --link opens a place of the game.

For those who build it:
  --development               has the developers' tools
  --headless [--seconds N]    plays without a window
  vandrel tour FILE...        plays files of steps, as a person would
  vandrel preview TEMPLATE FILE.png
  vandrel check               reads all templates, texts and sounds, and tells what is wrong
docs/design.md tells more.
)";

int main(int count, char** words) {
    // Pictures come and go by the megabyte, on many threads. Left to itself the allocator keeps their room, in pieces that
    // fit nothing: an evening of play would take three times the memory.
    mallopt(M_MMAP_THRESHOLD, 256 << 10);
    mallopt(M_ARENA_MAX, 2);

    Arguments arguments(words + 1, words + count);
    const std::map<std::string, int (*)(Arguments)> commands{{"play", Play},   {"preview", Preview}, {"tour", Tours},
                                                             {"check", Check}, {"frames", Frames},   {"home-time", HomeTime}};
    for (const char* asked : {"--help", "-h", "help"}) {
        if (!arguments.empty() && arguments[0] == asked) return std::fputs(Help, stdout) < 0;
    }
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
