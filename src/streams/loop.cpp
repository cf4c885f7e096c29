/*
 * Moves the clock and runs steps, results of work, timers and frame ticks on the main thread.
 * Other threads come in through the Doorway and the Pool, which share one mutex. Work holds a
 * ticket, numbered in the order asked, until its result is delivered. A frame first moves the
 * clock, then runs the queue, the finished work if in real time, the timers that are due, and last
 * the frame hub. Driven by hand, the clock waits for work under way instead.
 */
#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <thread>

#include <time.h>

#include "running.h"
#include "streams/rest.h"
#include "streams/scheduler.h"

namespace Vandrel {

namespace {

using Step = std::function<void()>;

// A step that throws is logged here, so those behind it still run.
void RunGuarded(const Step& step) {
    try {
        step();
    } catch (...) {
        LogStreamError("in a step of the main queue", std::current_exception());
    }
}

// A piece of work, from its beginning until its result has been delivered.
struct Ticket {
    bool inOrder = false;  // waits for those before it, in real time too
    // Set under the door's mutex. A pool job has its `then` from the start, so only this flag
    // tells that it may run.
    bool done = false;
    Step then;
};

// What other threads touch.
struct Doorway {
    std::mutex mutex;
    // Shared by the pool's threads and the waiting main thread, hence notify_all: waking just one
    // could wake the wrong one.
    std::condition_variable changed;
    std::deque<Step> steps;
    std::map<std::uint64_t, Ticket> tickets;  // in the order asked
    std::uint64_t nextTicket = 1;
    std::deque<Step> stale;  // of work that outlived its loop: only to be destroyed on the main thread
};

// The threads for OnWorker. A job and what it captured go back to the main thread to be destroyed.
struct Pool {
    struct Job {
        Step run;
        std::uint64_t ticket = 0;
    };
    std::deque<Job*> waiting;  // owned by what will deliver the result
    std::vector<std::thread> threads;
    // Threads inside their wait; OnPool compares this with the jobs waiting to decide on a new
    // thread.
    unsigned idle = 0;
    bool closing = false;
};

// Owned by Loop::timers and listed in a scope as well. Ending the scope takes it out of the map,
// and destroying it takes it out of the scope's list.
struct TimerEntry final : public Ending {
    TimerEntry(Step run, std::pair<std::int64_t, std::uint64_t> when) : run(std::move(run)), when(when) {}
    ~TimerEntry() override { Leave(); }
    Step run;
    std::pair<std::int64_t, std::uint64_t> when;

protected:
    void OnEnd() override;
};

struct Loop {
    // Never destroyed, since other threads may call to the last moment.
    static Loop& It() {
        static Loop& loop = *new Loop();
        return loop;
    }

    Doorway door;
    Pool pool;
    // Ticks counted by the frames since the last Clear. Timers are due by this, so setting the UTC
    // time doesn't move them.
    std::atomic<std::int64_t> now{0};
    std::atomic<std::int64_t> utc{0};
    // Ordered by due time, then by a running number, so timers due together run in the order
    // asked: (500, 3) before (500, 7).
    std::map<std::pair<std::int64_t, std::uint64_t>, std::unique_ptr<TimerEntry>> timers;
    std::uint64_t nextTimer = 1;
    std::int64_t frame = 0;
    TimeSpan passed;
    TimeSpan asleep;            // to be counted in the next frame by hand
    bool live = false;          // this frame is one in real time
    Maybe<TimeSpan> lastFrame;  // on the machine's own clock
    Erased::HubPtr frames = Erased::MakeHub(nullptr, 0);

    void RunQueue();
    bool DeliverWork(bool all);
    void RunTimers();
    void Clear();
};

void TimerEntry::OnEnd() {
    auto& timers = Loop::It().timers;
    const auto at = timers.find(when);
    if (at == timers.end() || at->second.get() != this) return;  // it's running
    // The node owns this object and destroys it on return. The map is whole again by then, so what
    // the function captured may touch the timers as it goes.
    const auto gone = timers.extract(at);
}

// Takes the whole queue in one swap and runs it unlocked, until a round finds no steps. Steps
// posted by steps therefore run within the same call.
void Loop::RunQueue() {
    for (;;) {
        std::deque<Step> steps, stale;
        {
            const std::lock_guard lock(door.mutex);
            steps.swap(door.steps);
            // Destroyed when the round ends, after the lock is gone, since a destructor may post
            // and the mutex can't be locked twice.
            stale.swap(door.stale);
        }
        if (steps.empty()) return;
        for (auto& step : steps) {
            RunGuarded(step);
            step = nullptr;
        }
    }
}

// Hands out results that are there. By hand, all work must be done; in real time a transfer doesn't wait for others.
bool Loop::DeliverWork(bool all) {
    bool delivered = false;
    bool blocked = false;
    std::unique_lock lock(door.mutex);
    for (auto at = door.tickets.begin(); at != door.tickets.end();) {
        // With 1 in order and unfinished, 2 in order and done, and 3 done but not in order, real
        // time delivers 3 and holds 2 back behind 1. By hand nothing is delivered, as the walk
        // stops at 1.
        const bool ready = at->second.done && (all || !(blocked && at->second.inOrder));
        if (!at->second.done && at->second.inOrder) blocked = true;
        if (!ready) {
            if (all) break;
            ++at;
            continue;
        }
        const auto key = at->first;
        {
            // Moved out and erased under the lock, but run and destroyed without it, because it
            // may begin new work or post.
            const Step then = std::move(at->second.then);
            door.tickets.erase(at);
            lock.unlock();
            if (then) RunGuarded(then);
        }
        RunQueue();
        delivered = true;
        lock.lock();
        // The map may have changed while unlocked, so the walk goes on by key instead of by
        // iterator. New tickets have higher numbers and are still ahead.
        at = door.tickets.upper_bound(key);
    }
    return delivered;
}

void Loop::RunTimers() {
    const std::uint64_t newOnes = nextTimer;
    // A timer made by one that runs now waits for the next frame, however short it is.
    for (auto at = timers.begin(); at != timers.end() && at->first.first <= now;) {
        if (at->first.second >= newOnes) {
            ++at;
            continue;
        }
        const auto when = at->first;
        {
            // Out of the map and out of its scope before it runs, so a function that ends its own
            // scope doesn't destroy itself while running.
            const auto entry = timers.extract(at);
            entry.mapped()->Leave();
            RunGuarded(entry.mapped()->run);
        }
        RunQueue();
        // The function may have added or removed timers, so the place is found again by key.
        at = timers.upper_bound(when);
    }
}

// Steady, and counts the time in which the machine slept: a life that comes in an hour is there when the lid opens.
TimeSpan SinceTheMachineBegan() {
    timespec now{};
    ::clock_gettime(CLOCK_BOOTTIME, &now);
    // A tick is 100 nanoseconds: 500 ns more make 5 ticks more.
    return TimeSpan(now.tv_sec * TimeSpan::TicksPerSecond + now.tv_nsec / 100);
}

// Runs on the main thread: whatever is destroyed here may run functions of the program and add more.
void Loop::Clear() {
    {
        std::unique_lock lock(door.mutex);
        pool.closing = true;
        door.changed.notify_all();
    }
    // Joined without the lock, since each thread needs it to wake and see `closing`. A job already
    // running is finished first; those still waiting are never started.
    for (auto& thread : pool.threads) thread.join();
    pool.threads.clear();
    pool.closing = false;
    pool.idle = 0;
    // These are only pointers; the jobs themselves go with their tickets below.
    pool.waiting.clear();
    // Destroying one round may add new entries, so this repeats until a round finds nothing, 100
    // times at most. Everything is swapped into locals first, so additions land in the fresh
    // containers.
    for (int round = 0; round < 100; ++round) {
        std::deque<Step> steps, stale;
        std::map<std::uint64_t, Ticket> tickets;
        {
            const std::lock_guard lock(door.mutex);
            steps.swap(door.steps);
            stale.swap(door.stale);
            tickets.swap(door.tickets);
        }
        const auto oldTimers = std::exchange(timers, {});
        const auto oldFrames = std::exchange(frames, Erased::MakeHub(nullptr, 0));
        if (steps.empty() && stale.empty() && tickets.empty() && oldTimers.empty() && !Erased::HubWatched(oldFrames)) break;
    }
    now = 0;
    utc = DateTime::OfTheMachine().Ticks();
    asleep = TimeSpan();
    lastFrame = Nothing;
    live = false;
}

}  // namespace

// --- The clock ---

TimeSpan Clock::Now() { return TimeSpan(Loop::It().now); }

DateTime Clock::UtcNow() {
    const std::int64_t utc = Loop::It().utc;
    // Zero stands for a time that was never set.
    return utc ? DateTime(utc) : DateTime::OfTheMachine();
}

// --- Work ---

struct Work::Inside {
    std::uint64_t ticket = 0;
    std::atomic<bool> finished{false};

    void Finish(Step then) {
        // Only the first call counts, so the one from the destructor does nothing after a real
        // result.
        if (finished.exchange(true)) return;
        auto& door = Loop::It().door;
        const std::lock_guard lock(door.mutex);
        // Clear doesn't reset nextTicket, so work from before it can't hit a ticket given out
        // later.
        const auto at = door.tickets.find(ticket);
        if (at == door.tickets.end()) {
            if (then) door.stale.push_back(std::move(then));
        } else {
            at->second.then = std::move(then);
            at->second.done = true;
        }
        door.changed.notify_all();
    }
    // Work dropped without a result still marks its ticket done, with nothing to run; otherwise
    // Settle would wait for it in vain.
    ~Inside() { Finish(nullptr); }
};

// The ticket is entered before the Work is returned, so the loop counts it before another thread
// can finish it.
Work Work::Begin() {
    auto& door = Loop::It().door;
    Work work;
    work._inside = std::make_shared<Inside>();
    const std::lock_guard lock(door.mutex);
    work._inside->ticket = door.nextTicket++;
    door.tickets.emplace(work._inside->ticket, Ticket());
    return work;
}

void Work::Finish(std::function<void()> then) const { _inside->Finish(std::move(then)); }

// --- The loop ---

MainLoop::MainLoop() { Loop::It().Clear(); }
MainLoop::~MainLoop() { Loop::It().Clear(); }

void MainLoop::Post(std::function<void()> f) {
    auto& door = Loop::It().door;
    const std::lock_guard lock(door.mutex);
    door.steps.push_back(std::move(f));
}

// Counts finished work too, as long as its result hasn't been delivered.
int MainLoop::Busy() {
    auto& door = Loop::It().door;
    const std::lock_guard lock(door.mutex);
    return int(door.tickets.size());
}

void MainLoop::SetUtc(DateTime now) { Loop::It().utc = now.Ticks(); }
void MainLoop::Sleep(TimeSpan time) { Loop::It().asleep += time; }

// Alternates between running steps and waiting for all tickets, since either may bring more of the
// other. It returns when both are empty, or after a minute's wait in vain; the tickets then stay
// for a later delivery.
void MainLoop::Settle() {
    auto& loop = Loop::It();
    auto& door = loop.door;
    for (;;) {
        loop.RunQueue();
        {
            std::unique_lock lock(door.mutex);
            if (door.tickets.empty() && door.steps.empty()) return;
            const bool done = door.changed.wait_for(lock, std::chrono::seconds(60), [&] {
                for (const auto& [key, ticket] : door.tickets) {
                    if (!ticket.done) return false;
                }
                return true;
            });
            if (!done) {
                // The log function may be the program's own and may call Post, which needs this
                // mutex.
                lock.unlock();
                LogStreamError("the clock goes on", std::make_exception_ptr(std::runtime_error("work under way hasn't ended for a minute")));
                return;
            }
        }
        loop.DeliverWork(true);
    }
}

void MainLoop::BeginFrame(TimeSpan passed) {
    // Results are delivered before the clock moves, so the speed of other threads doesn't shift
    // the time at which they arrive, unless Settle gives up.
    if (Busy()) Settle();
    auto& loop = Loop::It();
    loop.live = false;
    passed += std::exchange(loop.asleep, TimeSpan());
    loop.passed = passed;
    loop.now += passed.Ticks();
    // Goes on from the loop's own time, not the machine's: with nothing slept, a frame of 50 ms
    // after SetUtc(x) gives x plus 50 ms.
    loop.utc = (Clock::UtcNow() + passed).Ticks();
    ++loop.frame;
}

void MainLoop::BeginFrame() {
    auto& loop = Loop::It();
    const TimeSpan now = SinceTheMachineBegan();
    // The first frame after a Clear has no predecessor and counts as zero long.
    loop.passed = now - loop.lastFrame.ValueOr(now);
    loop.lastFrame = now;
    loop.live = true;
    loop.now += loop.passed.Ticks();
    loop.utc = DateTime::OfTheMachine().Ticks();
    ++loop.frame;
}

void RestUntilNextFrame(TimeSpan time) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::nanoseconds(std::max<std::int64_t>(time.Ticks(), 0) * 100);
    auto& loop = Loop::It();
    // Must match the rule of DeliverWork(false). If this said yes to a result that is held back
    // there, the loop below would spin until the end of the rest.
    const auto ready = [&door = loop.door] {
        if (!door.steps.empty()) return true;
        bool blocked = false;
        for (const auto& [key, ticket] : door.tickets) {
            if (ticket.done && !(blocked && ticket.inOrder)) return true;
            blocked = blocked || (!ticket.done && ticket.inOrder);
        }
        return false;
    };
    while (std::chrono::steady_clock::now() < end) {  // however much comes, the next frame does too
        {
            std::unique_lock lock(loop.door.mutex);
            if (!loop.door.changed.wait_until(lock, end, ready)) return;
        }
        loop.RunQueue();
        loop.DeliverWork(false);
    }
}

void MainLoop::RunFrame() {
    auto& loop = Loop::It();
    loop.RunQueue();
    // By hand, results come through Settle alone, which waits for all of them.
    if (loop.live) loop.DeliverWork(false);
    loop.RunTimers();
    const TimeSpan passed = loop.passed;
    // Passes a copy, since Clear replaces `frames`. The sinks get a pointer to a local, good only
    // during this call.
    Erased::HubNext(Erased::HubPtr(loop.frames), &passed);
}

void MainLoop::Frame(TimeSpan passed) {
    BeginFrame(passed);
    RunFrame();
}

// Splits the time so that timers and updates come in between: 120 ms run as frames of 50, 50 and
// 20. Zero or less runs no frame but still settles.
void MainLoop::Advance(TimeSpan time) {
    const TimeSpan longest = TimeSpan::FromMilliseconds(50);
    while (time > TimeSpan()) {
        const TimeSpan step = std::min(time, longest);
        time -= step;
        Frame(step);
    }
    Settle();
}

// --- What operators use ---

namespace Erased {

void After(TimeSpan by, Scope& scope, std::function<void()> f) {
    auto& loop = Loop::It();
    // A negative delay counts as none.
    const std::int64_t due = TimeSpan::Sum(loop.now, std::max<std::int64_t>(by.Ticks(), 0));
    const auto when = std::make_pair(due, loop.nextTimer++);
    auto& entry = loop.timers[when];
    entry = std::make_unique<TimerEntry>(std::move(f), when);
    // If the scope has ended, Add calls OnEnd at once, which destroys the entry, so `entry`
    // mustn't be used after this.
    scope.Add(*entry);
}

void OnPool(std::function<void()> job, std::function<void()> then) {
    auto& loop = Loop::It();
    auto& pool = loop.pool;
    const auto one = std::make_shared<Pool::Job>(Pool::Job{std::move(job)});
    const std::lock_guard lock(loop.door.mutex);
    one->ticket = loop.door.nextTicket++;
    // The ticket's function shares the job, which keeps the bare pointer in `waiting` good. Pool
    // tickets are in order, those of Work::Begin aren't.
    loop.door.tickets.emplace(one->ticket, Ticket{true, false, [one, then = std::move(then)] { then(); }});
    pool.waiting.push_back(one.get());
    loop.door.changed.notify_all();
    // 16 cores give 8 threads; an unknown number, reported as 0, gives 2.
    static const unsigned most = std::max(2u, std::min(8u, std::thread::hardware_concurrency()));  // it reads files to know
    // With one idle thread and two waiting jobs another thread is started, with two idle ones none
    // is.
    if (pool.threads.size() >= most || pool.idle >= pool.waiting.size()) return;
    pool.threads.emplace_back([&loop, &pool] {
        std::unique_lock lock(loop.door.mutex);
        for (;;) {
            ++pool.idle;
            loop.door.changed.wait(lock, [&] { return pool.closing || !pool.waiting.empty(); });
            --pool.idle;
            if (pool.closing) return;
            Pool::Job* job = pool.waiting.front();
            pool.waiting.pop_front();
            lock.unlock();
            // Runs unlocked, so jobs can overlap. It has to keep its exceptions to itself, as one
            // that leaves a thread's function ends the program.
            job->run();
            lock.lock();
            // The ticket is still there: an unfinished one isn't delivered, and Clear joins the
            // threads before it takes the tickets.
            loop.door.tickets[job->ticket].done = true;
            loop.door.changed.notify_all();
        }
    });
}

// Ticks from the frame after the one in which it was subscribed to.
RecipePtr EveryUpdate() {
    class Later final : public Link {
    public:
        explicit Later(SinkPtr out) : Link(std::move(out)), _joined(Loop::It().frame) {}

    protected:
        void OnNext(const void* passed) override {
            // Subscribed by a timer in frame 7, it's already in the hub when that frame is told. 7
            // > 7 is false, so its first tick is that of frame 8.
            if (Loop::It().frame > _joined) out->Next(passed);
        }

    private:
        const std::int64_t _joined;
    };
    // The hub is looked up at each run, not when the recipe is made, because Clear puts a new one
    // in its place.
    return MakeRecipe([](const SinkPtr& out) { Run(HubItems(Loop::It().frames), std::make_shared<Later>(out)); });
}

RecipePtr NextFrame() { return AsUnit(Take(EveryUpdate(), 1)); }

void AfterThisFrame(const ScopePtr& scope, std::function<void()> f) {
    class Once final : public Sink {
    public:
        Once(ScopePtr scope, std::function<void()> f) : Sink(std::move(scope)), _f(std::move(f)) {}

    protected:
        void OnNext(const void*) override {
            scope->End();
            _f();
        }
        void OnError(std::exception_ptr) override {}
        void OnEnd() override {}

    private:
        const std::function<void()> _f;
    };
    // Its own scope can end after the tick without ending the given one, while the end of the
    // given one still calls the function off.
    Run(NextFrame(), std::make_shared<Once>(Scope::Under(*scope, false), std::move(f)));
}

}  // namespace Erased
}  // namespace Vandrel
