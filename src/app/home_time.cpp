#include <chrono>
#include <cstdio>
#include <thread>

#include "commands.h"
#include "engine/input.h"
#include "engine/tour.h"
#include "start.h"

using Vandrel::Input;
using Vandrel::Tour;

// vandrel home-time --data DIR [--limit SECONDS]
//
// How long a player waits, from the end of the opening to the home screen. In a new folder it becomes
// a guest first, and measures nothing: what counts is the start of somebody who comes back.
int HomeTime(Arguments arguments) {
    using Clock = std::chrono::steady_clock;
    const double limit = std::stod(TakeOption(arguments, "--limit", "1.5"));
    Vandrel::Program::Options options = TakeProgramOptions(arguments);
    RefuseRest(arguments);

    Vandrel::Program program(options);
    StartGame();
    BeginGame();
    program.Step(Vandrel::TimeSpan::FromMilliseconds(16));
    Input::PointerDown({0, 0});  // skips the opening
    Input::PointerUp({0, 0});

    const Clock::time_point begin = Clock::now();
    const auto waited = [begin] { return std::chrono::duration<double>(Clock::now() - begin).count(); };
    bool newcomer = false;
    for (Clock::time_point last = begin; !Tour::Sees("Pawn");) {
        if (waited() > 30) throw std::runtime_error("the home screen doesn't come");
        newcomer |= Tour::Tap("Guest");
        const Clock::time_point now = Clock::now();
        const double passed = std::clamp(std::chrono::duration<double>(now - last).count(), 0.016, 0.05);  // frames as a display shows them
        last = now;
        program.Step(Vandrel::TimeSpan::FromSeconds(passed));
        std::this_thread::sleep_until(now + std::chrono::milliseconds(16));
    }
    if (newcomer) return 0;
    std::printf("%-34s %7.2f s (limit %g)%s\n", "from the opening to the home screen", waited(), limit, waited() > limit ? "  MISSED" : "");
    return waited() > limit;
}
