/*
 * Drives MainLoop by hand to check the order of work within a frame, the two clocks, results from
 * other threads, and coroutines run as streams. Most tests gather what happens in one string,
 * told, so that a single comparison covers both what ran and in which order. The Fixture comes
 * first in each test, so its loop outlives the subscriptions declared after it.
 */
#include <gtest/gtest.h>

#include <thread>

#include "listener.h"
#include "streams/routine.h"
#include "streams/subject.h"

namespace Vandrel {
namespace {

const TimeSpan Ms10 = TimeSpan::FromMilliseconds(10);

TEST(Loop, RunsQueueThenTimersThenFrames) {
    Fixture fixture;
    Lifetime life;
    std::string told;
    const auto tell = [&](std::string what) { return [&told, what] { told += what + " "; }; };

    // Subscribed in nearly the reverse of the expected order, so that the order must come from the
    // loop and not from the subscriptions.
    EveryUpdate().Subscribe(life, tell("frame"));
    Timer(Ms10 * 2).Subscribe(life, tell("late"));
    Timer(Ms10).Subscribe(life, [&] {
        told += "early ";
        // Due at once, but set during a frame's timers, so it waits for the next frame. The step
        // posted beside it still runs in this one, ahead of the 20 ms timer.
        Timer(TimeSpan()).Subscribe(life, tell("next"));
        MainLoop::Post(tell("step"));
    });
    Observable<int>::Return(1).ObserveOnMainThread().Subscribe(life, [&] {
        told += "queue ";
        // A step posted by a step is run before the timers get their turn.
        MainLoop::Post([&] { MainLoop::Post(tell("deeper")); });
    });
    told += "now ";
    fixture.loop.Frame(Ms10 * 3);
    EXPECT_EQ(told, "now queue deeper early step late frame ");
    told.clear();
    fixture.loop.Frame(Ms10);
    EXPECT_EQ(told, "next frame ");
}

TEST(Loop, FramesBeginAfterTheOneSubscribedIn) {
    Fixture fixture;
    std::unique_ptr<Heard<TimeSpan>> inInput, inTick;
    Lifetime life;
    // Subscribes from within the frame's own tick, the second way to come too late for the current
    // frame.
    EveryUpdate().Take(1).Subscribe(life, [&] { inTick = std::make_unique<Heard<TimeSpan>>(EveryUpdate()); });
    fixture.loop.BeginFrame(Ms10);
    inInput = std::make_unique<Heard<TimeSpan>>(EveryUpdate());  // as a click does
    fixture.loop.RunFrame();
    EXPECT_EQ(inInput->Now() + inTick->Now(), "");
    fixture.loop.Frame(Ms10 * 2);
    // The clock stands at 10 + 20 = 30 ms, while the item is the length of the frame, 20 ms.
    EXPECT_EQ(inInput->Now(), "@30:20ms");
    EXPECT_EQ(inTick->Now(), "@30:20ms");
}

TEST(Loop, CalendarAndSteadyTimeAreTwoThings) {
    Fixture fixture;
    fixture.loop.SetUtc(DateTime(2024, 2, 28, 23, 59, 59));
    const auto before = Clock::Now();
    fixture.loop.Advance(TimeSpan::FromSeconds(2));
    // Two seconds after 23:59:59 on 28 February of a leap year.
    EXPECT_EQ(Clock::UtcNow().ToIso(), "2024-02-29T00:00:01Z");
    fixture.loop.SetUtc(DateTime(2020, 1, 1));
    // Setting the calendar back four years leaves the steady clock alone: it has moved by the 2
    // seconds of Advance().
    EXPECT_EQ((Clock::Now() - before).TotalSeconds(), 2);
}

TEST(Loop, ResultsComeInTheOrderAskedWhileTheClockStands) {
    Fixture fixture;
    Lifetime life;
    std::string told;
    // The comma lets one expression sleep and then give n.
    const auto slow = [](int n) { return OnWorker([n] { return std::this_thread::sleep_for(std::chrono::milliseconds(n)), n; }); };
    const auto tell = [&](int n) { told += std::to_string(n) + "@" + Text(Clock::Now().TotalMilliseconds()) + " "; };
    slow(40).Subscribe(life, tell);
    // Takes its place in the order here, at Begin(), though it is finished last, after 60 ms on
    // another thread.
    const Work transfer = Work::Begin();
    slow(0).SelectMany([&](int) { return slow(5); }).Subscribe(life, tell);
    slow(20).Subscribe(life, tell);
    std::thread server([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(60));
        transfer.Finish([&] { tell(7); });
    });
    // The jobs of 40, 0 and 20 ms and the transfer. The 5 ms job isn't asked for until the result
    // of the 0 ms one is handed over.
    EXPECT_EQ(MainLoop::Busy(), 4);
    fixture.loop.Advance(Ms10);
    server.join();
    // For the same reason 5 comes after 20. All are marked @0 because Advance() waits for them
    // before it moves the clock.
    EXPECT_EQ(told, "40@0 7@0 20@0 5@0 ");
    EXPECT_EQ(MainLoop::Busy(), 0);

    // In real time a frame waits for nobody, but workers' results still keep their order.
    told.clear();
    slow(30).Subscribe(life, tell);
    slow(1).Subscribe(life, tell);
    fixture.loop.BeginFrame();
    fixture.loop.RunFrame();
    // The 1 ms job may be done by now, but it has to wait for the 30 ms one asked before it.
    EXPECT_EQ(told, "");
    std::string bare;
    slow(2).Subscribe(life, [&] { bare = told; });
    // Bounded, so that a lost result fails the test instead of hanging it.
    for (int i = 0; i < 1000 && bare.empty(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        fixture.loop.BeginFrame();
        fixture.loop.RunFrame();
    }
    EXPECT_LT(bare.find("30@"), bare.find(" 1@")) << bare;
}

TEST(Loop, WorkThatOutlivesItIsDropped) {
    Fixture fixture;
    auto loop = std::make_unique<MainLoop>();
    Lifetime life;
    bool told = false;
    OnWorker([] { std::this_thread::sleep_for(std::chrono::milliseconds(10)); }).Subscribe(life, [&] { told = true; });
    const Work work = Work::Begin();
    loop = nullptr;
    MainLoop next;
    // A new loop exists by now, but neither this nor the worker's result may turn up in it: both
    // were asked for under the loop that went.
    work.Finish([&] { told = true; });
    next.Advance(Ms10);
    EXPECT_FALSE(told);
}

// Lives in a coroutine's frame and so records when that frame is destroyed.
struct Guard {
    std::string& told;
    ~Guard() { told += "gone "; }
};

Routine Inner(std::string& told) {
    told += "inner ";
    co_await NextFrame();
    throw std::runtime_error("inner");
}

TEST(Routines, GoOnFrameByFrame) {
    Fixture fixture;
    std::string told;
    Lifetime life;
    const auto three = Observable<int>::From({1, 2, 3});
    // A coroutine lambda reads its captures from the lambda object, not from its own frame, so
    // RunRoutine has to keep that object. Reading copy in the last step tests this, with a text
    // too long to be stored inside the string itself.
    const auto routine = RunRoutine([&told, three, copy = std::string("a text long enough to be on the heap ")]() -> Routine {
        const Guard guard{told};
        co_await NextFrame();
        told += "one ";
        // Awaiting a stream gives its last item, here 3.
        const Maybe<int> last = co_await three;
        told += std::to_string(last.Value()) + " ";
        for (int i = 0; i < 100'000; ++i) co_await Observable<int>::Empty();  // costs no stack
        // Two frames of 10 ms, hence the empty entry in the table below.
        co_await Seconds(0.02);
        try {
            co_await RunRoutine([&told] { return Inner(told); });
        } catch (const std::exception& e) {
            told += std::string(e.what()) + " caught ";
        }
        told += copy.substr(0, 7);
    });
    EXPECT_EQ(told, "") << "nothing happens before it's subscribed to";
    routine.Subscribe(life, {}, {}, [&] { told += "end "; });
    // Entry i is what was told before frame i + 1 runs. The first is empty because subscribing
    // runs the routine just to its first NextFrame().
    const char* expected[] = {"", "one 3 ", "", "inner ", "inner caught a text gone end ", ""};
    for (std::size_t i = 0; i < std::size(expected); ++i) {
        EXPECT_EQ(told, expected[i]) << i;
        told.clear();
        fixture.loop.Frame(Ms10);
    }

    // Ended from outside while it waits, and from inside while it runs.
    auto owner = std::make_unique<Lifetime>();
    // A second subscription runs the function from the start, with a frame and a Guard of its own.
    routine.Subscribe(*owner);
    fixture.loop.Frame(Ms10);
    owner.reset();
    EXPECT_EQ(told, "one 3 gone ");
    told.clear();
    owner = std::make_unique<Lifetime>();
    RunRoutine([&]() -> Routine {
        const Guard guard{told};
        co_await NextFrame();
        // Ends the routine while it is running: it goes on to its next co_await, and there its
        // frame is destroyed.
        owner.reset();
        told += "still ";
        co_await NextFrame();
        told += "never ";
    }).Subscribe(*owner);
    fixture.loop.Advance(Ms10 * 10);
    EXPECT_EQ(told, "still gone ");
}

}  // namespace
}  // namespace Vandrel
