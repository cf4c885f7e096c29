#include <cstdio>

#include "board/gameplay_view.h"
#include "commands.h"
#include "engine/application.h"
#include "engine/input.h"
#include "engine/picture_reading.h"
#include "engine/scene.h"
#include "engine/tour.h"
#include "shell/performance_tuner.h"
#include "start.h"
#include "streams/lifetime.h"

using Vandrel::Application;
using Vandrel::Input;
using Tuner = Vandrel::Shell::AndroidPerformanceTuner;

// vandrel home-time --data DIR [--limit SECONDS]
//
// How long a player waits, from the end of the opening to the home screen, in real time. In a new folder it becomes
// a guest first, and measures nothing: what counts is the start of somebody who comes back.
int HomeTime(Arguments arguments) {
    const double limit = std::stod(TakeOption(arguments, "--limit", "0.4"));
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
    bool newcomer = false, made = false;
    Vandrel::Lifetime life;
    Vandrel::EveryUpdate().Subscribe(life, [&] {
        if (made && !Vandrel::PicturesAreRead()) {  // so the last frame showed it
            tuner.StopRecordingLoadingTime(loading);
            return Application::Quit();
        }
        made = made || Vandrel::FindInScene<Vandrel::Board::IGameplayView>();
        newcomer = newcomer || (!made && Vandrel::Tour::Tap("Guest"));
    });
    Vandrel::Timer(Vandrel::TimeSpan::FromSeconds(30)).Subscribe(life, [] { Application::Fail("the home screen doesn't come"); });
    program.Run();
    if (newcomer) return 0;
    const double time = tuner.Loadings().at(0).time.TotalSeconds();
    std::printf("%-40s %7.2f s (limit %g)%s\n", "from the opening to the home screen", time, limit, time > limit ? "  MISSED" : "");
    std::printf("%-40s %7.1f ms\n%-40s %7.1f ms\n", "its middle frame", tuner.FrameTime(0.5).TotalMilliseconds(), "its longest frame",
                tuner.FrameTime(1).TotalMilliseconds());
    return time > limit;
}
