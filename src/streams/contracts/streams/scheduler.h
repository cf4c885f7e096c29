#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "streams/time.h"

namespace Vandrel {

// The one clock that frames, timers, countdowns and dates read. It moves only with the main loop's frames. Callable
// from any thread.
class Clock {
public:
    static TimeSpan Now();     // steady: since the loop began; for lengths of time
    static DateTime UtcNow();  // the calendar, which can be set; for dates only
};

// A piece of work under way outside the main thread (a transfer, decoding, parsing), from Begin until Finish or the
// last copy is gone. While there is any, a headless run lets the clock stand still.
class Work {
public:
    static Work Begin();
    // From any thread, once: `then` runs as a later step of the main queue. In headless runs results are delivered in
    // the order in which the work began, so that a run repeats exactly.
    void Finish(std::function<void()> then) const;

private:
    struct Inside;
    std::shared_ptr<Inside> _inside;
};

// The main thread's steps, timers and frames. There is one at a time: the program's, or the one that a test makes.
class MainLoop {
public:
    MainLoop();
    ~MainLoop();
    MainLoop(const MainLoop&) = delete;
    MainLoop& operator=(const MainLoop&) = delete;

    // Runs f as a later step of the main queue, which runs until empty each frame. Callable from any thread.
    static void Post(std::function<void()> f);

    // A frame has two halves, between which the engine handles input: the clock moves; then the main queue and timers
    // run, then per-frame streams and routines.
    //
    // By hand, for tests and headless runs: first waits until no work is under way, while the clock stands still.
    void BeginFrame(TimeSpan passed);
    // In real time: as much as the machine's clocks say since the last frame. Results arrive when they are there.
    void BeginFrame();
    void RunFrame();

    // By hand: one frame; frames of at most 50 ms.
    void Frame(TimeSpan passed);
    void Advance(TimeSpan time);
    // The next frame by hand takes so much longer, as the first one does after the machine has slept.
    static void Sleep(TimeSpan time);
    // Runs the main queue and waits for work under way until nothing of both is left. The clock stands still.
    void Settle();

    static void SetUtc(DateTime now);  // the calendar alone
    static int Busy();                 // how much work is under way
};

}  // namespace Vandrel
