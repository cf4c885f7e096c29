/*
 * Runs a whole Program, with a small window, step by step and checks what its frames promise: the
 * order of their parts, the memory of handlers that run frames themselves, and log lines brought
 * to the main thread. It also checks that two programs can't share one data folder at a time.
 * Small makes the options, and Step advances by a given time, so timers need no real waiting.
 */
#include "engine/program.h"

#include <unistd.h>

#include <filesystem>
#include <thread>

#include "streams/observable.h"
#include "streams/scheduler.h"
#include "tests/witness.h"

namespace Vandrel {
namespace {

class ProgramTest : public SceneTest {
protected:
    Program::Options Small() {
        Write({});
        Program::Options options;
        options.width = 54, options.height = 96;
        options.assets = AssetFiles::Folder();
        return options;
    }
};

TEST_F(ProgramTest, KeepsTheOrderOfAFrame) {
    // Static because the registered steps may run long after this test has returned; they may not
    // refer to its locals. The names they capture are string literals for the same reason.
    static bool listening = false;  // the steps stay for the process
    const auto note = [](FrameStep step, const char* name) {
        SceneInternals::OnFrame(step, [name] {
            if (listening) Witness::heard.push_back(name);
        });
    };
    SceneInternals::OnFrame(FrameStep::Input, [] {
        if (!listening) return;
        // Posted before \"input\" is noted but heard after it: Post doesn't run the work at once,
        // yet the same frame still gets to it.
        MainLoop::Post([] { Witness::heard.push_back("queue"); });
        Witness::heard.push_back("input");
    });
    note(FrameStep::Animators, "animators");
    note(FrameStep::Layout, "layout");
    note(FrameStep::Drawing, "drawing");

    Program program(Small());
    Ref<SceneObject> a = Make("a");
    // The first frame starts the object; what is heard of that is thrown away before listening
    // begins.
    program.Step(TimeSpan::FromMilliseconds(20));
    Heard();
    listening = true;
    const auto tell = [](const char* what) { return [what] { Witness::heard.push_back(what); }; };
    EveryUpdate().Subscribe(a, tell("stream"));
    // Due after 10 ms, so the next step of 20 ms reaches it.
    Timer(TimeSpan::FromMilliseconds(10)).Subscribe(a, tell("timer"));
    program.Step(TimeSpan::FromMilliseconds(20));
    listening = false;
    EXPECT_EQ(Heard(), (Events{"input", "queue", "timer", "stream", "a.update", "animators", "a.late", "layout", "drawing"}));
    // The stream hangs on the object and doesn't ask whether anyone is listening, so it would show
    // up below if it outlived its owner.
    a->Destroy();
    program.Step(TimeSpan::FromMilliseconds(20));
    EXPECT_EQ(Heard(), (Events{"a.disabled", "a.destroyed"}));
}

// A handler that waits by running frames must find itself alive when it goes on.
TEST_F(ProgramTest, RunsOnceOnTheSameData) {
    Program::Options options = Small();
    // The process number keeps test runs side by side out of each other's folder.
    options.data = testing::TempDir() + "one-game-" + std::to_string(::getpid());
    {
        Program program(options);
        EXPECT_THROW(Program{options}, std::runtime_error);
        program.Step(TimeSpan::FromMilliseconds(50));  // the first one plays on
    }
    // The first program has gone with its block and must have let go of the folder; otherwise this
    // throws and the test fails.
    Program later(options);
    std::filesystem::remove_all(options.data);
}

TEST_F(ProgramTest, KeepsMemoryForHandlersThatRunFrames) {
    Program program(Small());
    Ref<SceneObject> a = Make("a");
    Witness::inside = {{"a.update", [&](SceneObject& self) {
                            self.Destroy();
                            // This frame runs inside the handler of a destroyed component. Freeing
                            // it here would pull the object from under the function still running,
                            // so its memory has to last until the outer step ends.
                            program.Step(TimeSpan::FromMilliseconds(20));
                            EXPECT_EQ(Witness::alive, 1);
                        }}};
    program.Step(TimeSpan::FromMilliseconds(20));
    EXPECT_EQ(Witness::alive, 0);
}

TEST_F(ProgramTest, TellsTheLogOnTheMainThreadLater) {
    Program program(Small());
    const auto here = std::this_thread::get_id();
    Events lines, others;
    // Declared after the lists, so it goes before them and the listeners don't outlast what they
    // write to.
    Lifetime life;
    const Subscription listening = LogLines().Subscribe(life, [&](const LogLine& line) {
        EXPECT_EQ(std::this_thread::get_id(), here);
        // Asked before the line is stored, so it logs once. The new line has to wait for the next
        // step; delivered at once, it would find the list still empty and log without end.
        if (lines.empty()) Log(Severity::Info, "from the listener");
        lines.push_back(line.Text);
    });
    LogLines().Subscribe(life, [&](const LogLine& line) { others.push_back(line.Text); });
    std::thread([] { Log(Severity::Info, "from a worker"); }).join();
    EXPECT_TRUE(lines.empty());
    program.Step(TimeSpan::FromMilliseconds(20));
    EXPECT_EQ(lines, Events{"from a worker"});
    program.Step(TimeSpan::FromMilliseconds(20));
    EXPECT_EQ(lines, (Events{"from a worker", "from the listener"}));
    // Ends this one listener, while the other on the same lifetime goes on.
    listening.Dispose();
    Log(Severity::Info, "for the others");
    program.Step(TimeSpan::FromMilliseconds(20));
    EXPECT_EQ(lines.size(), 2u);
    EXPECT_EQ(others, (Events{"from a worker", "from the listener", "for the others"}));
}

}  // namespace
}  // namespace Vandrel
