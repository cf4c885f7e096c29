#include <chrono>
#include <cstdio>
#include <thread>

#include "commands.h"
#include "engine/input.h"
#include "engine/tour.h"
#include "shell/performance_tuner.h"
#include "start.h"

using Vandrel::Input;
using Vandrel::Tour;
using Tuner = Vandrel::Shell::AndroidPerformanceTuner;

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

    Tuner tuner;
    const std::uint64_t loading = tuner.StartRecordingLoadingTime(Tuner::Scene::Application);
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
    tuner.StopRecordingLoadingTime(loading);
    if (newcomer) return 0;
    const double time = tuner.Loadings().front().time.TotalSeconds();
    std::printf("%-34s %7.2f s (limit %g)%s\n", "from the opening to the home screen", time, limit, time > limit ? "  MISSED" : "");
    std::printf("%-34s %7.1f ms\n%-34s %7.1f ms\n", "its middle frame", tuner.FrameTime(0.5).TotalMilliseconds(), "its longest frame",
                tuner.FrameTime(1).TotalMilliseconds());
    return time > limit;
}
