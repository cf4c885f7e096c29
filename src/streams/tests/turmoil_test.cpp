/*
 * Plays random actions on a few shared subjects, streams, emitters and owners, where the functions
 * called by the streams start further actions of the same kind. Act picks an action, Subscribe
 * builds a chain from Source and random operators, and Checked makes the functions that may call
 * Act again. Run plays a hundred rounds while it moves the clock of the loop, then takes
 * everything down and counts what is still held. A failure is either a function that runs after
 * its owner ended or one that is still held after the teardown.
 */
#include <gtest/gtest.h>

#include <random>

#include "listener.h"
#include "streams/routine.h"
#include "streams/subject.h"

namespace Vandrel {
namespace {

// Chains of random operators whose functions publish, subscribe, dispose and destroy owners while they are called.
// Nothing may run for an owner that's gone, and in the end everything must be free again. The sanitizers see the rest.
class Turmoil {
public:
    // A seed fixes the sequence of random numbers, so the one named by the test can be played
    // again.
    explicit Turmoil(unsigned seed) : _random(seed) {
        for (auto& subject : _subjects) subject = std::make_unique<Subject<int>>();
    }

    // How many functions are still held when all is over.
    long Run(MainLoop& loop) {
        for (int i = 0; i < 100; ++i) {
            Act();
            if (i % 10 == 0) loop.Advance(TimeSpan::FromMilliseconds(50));
        }
        // Far above the limit in Act, so functions that are called during the teardown start
        // nothing new.
        _calls = 1'000'000;
        // An owner whose slot was reset may live on in the functions of a chain, even in a circle.
        // Hence all that still exist are ended through their weak pointers; the local pointer
        // holds each one until End returns.
        for (auto& owner : _everyOwner) {
            if (const auto still = owner.lock()) still->End();
        }
        for (auto& owner : _owners) owner.reset();
        for (auto& stream : _streams) stream.reset();
        for (auto& to : _emitters) to.reset();
        for (auto& subject : _subjects) subject.reset();
        loop.Settle();
        // One count is the member itself. Each further one belongs to a function or a posted task
        // that was not released.
        return _token.use_count() - 1;
    }

private:
    void Act() {
        // No more than five actions nest and 2000 run per seed, or handlers that set off handlers
        // might never come to an end.
        if (_depth > 4 || ++_calls > 2000) return;
        ++_depth;
        switch (Below(12)) {
            case 0:
            case 1:
            case 2: _subjects[Below(4)]->OnNext(int(Below(10))); break;
            case 3:
            case 4: Subscribe(); break;
            case 5: _owners[Below(5)].reset(); break;
            case 6: _running[Below(5)].Dispose(); break;
            case 7:
                if (Below(3) == 0) _subjects[Below(4)]->OnCompleted();
                // The old subject is destroyed here, possibly in the middle of its own OnNext
                // further up the stack.
                _subjects[Below(4)] = std::make_unique<Subject<int>>();
                break;
            case 8: MainLoop::Post([this, token = _token] { Act(); }); break;
            case 9: _streams[Below(3)].reset(); break;
            case 10:
            case 11: {
                // A reference to the slot: if OnCompleted runs a function that stores another
                // emitter there, the item goes to the new one.
                const auto& to = _emitters[Below(3)];
                if (to && Below(6) == 0) to->OnCompleted();
                if (to) to->OnNext(1);
                break;
            }
        }
        --_depth;
    }

    std::size_t Below(unsigned n) { return _random() % n; }

    // A function of a chain: checks that its owner is there, then does something. It may be all that holds another one.
    auto Checked(const std::shared_ptr<bool>& alive) {
        // The captures are drawn once, when the function is made; the draws in its body are made
        // anew with each call.
        return [this, alive, token = _token, held = Below(3) == 0 ? _owners[Below(5)] : nullptr] {
            EXPECT_TRUE(*alive);
            if (Below(3) == 0) Act();
            // Comes after Act, so the exception may also leave a chain whose owner has just been
            // ended by that Act.
            if (Below(20) == 0) throw std::runtime_error("turmoil");
        };
    }

    Observable<int> Source() {
        if (Below(5) == 0) return Observable<int>::From({1, 2, 3});
        if (Below(5) == 0) return Timer(TimeSpan::FromMilliseconds(double(Below(300)))).Select([] { return 1; });
        if (Below(8) == 0) {
            return Observable<int>::Create([this, token = _token](const Emitter<int>& to) {
                _emitters[Below(3)] = std::make_unique<Emitter<int>>(to);
                if (Below(3) == 0) Act();
            });
        }
        const Observable<int> any = *_subjects[Below(4)];
        if (Below(8) > 0) return any;
        // The routine is suspended twice, for an item and for a frame, so that its owner can go at
        // either point.
        return RunRoutine([this, token = _token, any]() -> Routine {
                   if (Below(3) == 0) Act();
                   co_await any.Take(1);
                   Act();
                   co_await NextFrame();
                   if (Below(9) == 0) throw std::runtime_error("turmoil");
               })
            .Select([] { return 1; });
    }

    void Subscribe() {
        const auto owner = Below(5);
        auto alive = std::make_shared<bool>(true);
        // The list remembers owners beyond their slots, which may be reset or filled again while
        // an old owner is still held elsewhere.
        if (!_owners[owner]) _everyOwner.push_back(_owners[owner] = std::make_shared<Lifetime>());
        Observable<int> chain = Source();
        for (auto n = Below(5); n > 0; --n) {
            const auto f = Checked(alive);
            const auto more = Source();
            switch (Below(16)) {
                case 0: chain = chain.Select([f](int i) { return f(), i + 1; }); break;
                case 1: chain = chain.Where([f](int i) { return f(), i % 3 > 0; }); break;
                case 2: chain = chain.SelectMany([f, more](int) { return f(), more; }); break;
                case 3: chain = chain.Merge(more); break;
                // Take ends the first part, so that the second gets its turn even behind a subject
                // that never completes.
                case 4: chain = chain.Take(2).Concat(more); break;
                case 5: chain = chain.Zip(more, [f](int a, int b) { return f(), a + b; }); break;
                case 6: chain = chain.CombineLatest(more, [f](int a, int b) { return f(), a + b; }); break;
                case 7: chain = chain.TakeUntil(more); break;
                case 8: chain = chain.Catch(more).Retry(2); break;
                case 9: chain = chain.Share(); break;
                case 10: chain = chain.Replay(2).RefCount(); break;
                case 11: chain = chain.Race(more); break;
                case 12: chain = chain.Throttle(TimeSpan::FromMilliseconds(40)); break;
                case 13: chain = chain.ObserveOnMainThread().Do(f); break;
                case 14: chain = chain.Timeout(TimeSpan::FromMilliseconds(200)).Finally(f); break;
                case 15: chain = chain.Sample(more).BoundTo(*_owners[owner]); break;
            }
        }
        const auto f = Checked(alive);
        auto& stream = _streams[Below(3)];
        // Replacing the old stream may free functions that were the last to hold an owner. What
        // runs at the end of that owner can empty the slots used here.
        stream = std::make_unique<Observable<int>>(std::move(chain));
        if (!stream || !_owners[owner]) return;  // the end of the one before has seen to that
        // The owner may go while it subscribes, and so may whoever has the stream as a member.
        const auto life = OwnerOf(*_owners[owner]);
        const auto running = stream->Subscribe(*_owners[owner], f, f, f);
        // All functions of this chain share the flag, so a call to one of them after this point
        // fails the check in Checked.
        life->AtEnd([alive] { *alive = false; });
        _running[Below(5)] = running;
    }

    std::mt19937 _random;
    std::shared_ptr<int> _token = std::make_shared<int>(0);
    int _calls = 0;
    int _depth = 0;
    std::unique_ptr<Subject<int>> _subjects[4];
    std::unique_ptr<Observable<int>> _streams[3];
    std::unique_ptr<Emitter<int>> _emitters[3];
    std::shared_ptr<Lifetime> _owners[5];
    std::vector<std::weak_ptr<Lifetime>> _everyOwner;
    Subscription _running[5];
};

TEST(Streams, SurviveTurmoil) {
    // Stops after the first seed that fails, so the trace names just that one.
    for (unsigned seed = 1; seed <= 200 && !testing::Test::HasFailure(); ++seed) {
        Fixture fixture;
        SCOPED_TRACE(seed);
        EXPECT_EQ(Turmoil(seed).Run(fixture.loop), 0);
    }
}

}  // namespace
}  // namespace Vandrel
