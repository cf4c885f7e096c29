#include "shell/boot.h"

#include "engine/log.h"
#include "start/start_failed.h"
#include "streams/lifetime.h"
#include "streams/routine.h"
#include "streams/subject.h"

namespace Vandrel::Shell {
namespace {

struct State {
    std::map<BootStep, std::vector<std::function<void()>>> steps;
    bool started = false;
    ReplaySubject<Unit> finished;
};
State& The() {
    static State state;
    return state;
}

bool Succeeds(const std::function<void()>& run, BootStep step) {
    try {
        run();
        return true;
    } catch (...) {
        Log(Severity::Error, "start, step " + std::to_string(int(step)) + ": " + TextOf(std::current_exception()));
        return false;
    }
}

constexpr int StepsInAFrame = 8;  // a few milliseconds

Observable<Unit> AllSteps() {
    return RunRoutine([]() -> Routine {
        int done = 0;
        for (const auto& [step, actions] : The().steps) {
            for (std::size_t i = 0; i < actions.size();) {
                if (Succeeds(actions[i], step)) ++i;
                else co_await StartFailed::AskToTryAgain();
            }
            if (++done % StepsInAFrame == 0) co_await NextFrame();
        }
    });
}

}  // namespace

void Boot::At(BootStep step, std::function<void()> run) { The().steps[step].push_back(std::move(run)); }

void Boot::Start() {
    if (std::exchange(The().started, true)) return;
    AllSteps().Subscribe(ForTheProcess, [] {
        The().finished.OnNext(Unit());
        The().finished.OnCompleted();
    });
}

Observable<Unit> Boot::Finished() { return The().finished.AsObservable(); }

}  // namespace Vandrel::Shell
