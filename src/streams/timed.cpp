// Operators that need the clock or the main queue.
#include "running.h"
#include "streams/scheduler.h"

namespace Vandrel::Erased {

namespace {

// Passes an item and drops what follows until the silence is over. Dropped items don't prolong it:
// with 100 ms, after an item at 0 one at 60 is dropped and one at 120 passes.
class FirstThenSilence final : public Link {
public:
    FirstThenSilence(SinkPtr out, TimeSpan silence) : Link(std::move(out)), _silence(silence) {}

protected:
    void OnNext(const void* item) override {
        const TimeSpan now = Clock::Now();
        if (now < _openAt) return;
        // Set before the item goes on, so that an item published from within out->Next already
        // falls into the silence.
        _openAt = now + _silence;
        out->Next(item);
    }

private:
    const TimeSpan _silence;
    TimeSpan _openAt;
};

// Holds the newest item until it may pass.
class Newest : public Link {
public:
    Newest(SinkPtr out, const Kind& kind) : Link(std::move(out)), _kind(kind) {}
    void Release() {
        // The slot is emptied first, so a newer item kept during out->Next is not lost and none
        // goes out twice. The local holds the item until the call returns.
        if (const Kept item = std::exchange(_item, nullptr)) out->Next(item.get());
    }

protected:
    void OnNext(const void* item) override {
        Try([&] { _item = Keep(item, _kind); });
    }
    void OnEnd() override {
        // What is still held goes out before the completion, without waiting for its silence or
        // tick.
        Release();
        out->Complete();
    }

private:
    // Just a reference: the Kind must outlive the recipes and subscriptions that use it.
    const Kind& _kind;
    Kept _item;
};

// Lets an item pass once nothing has followed it for the whole silence. With 40 ms, items at 0, 30
// and 60 give only the last one, at 100.
class AfterSilence final : public Newest {
public:
    AfterSilence(SinkPtr out, const Kind& kind, TimeSpan silence) : Newest(std::move(out), kind), _silence(silence) {}

protected:
    void OnNext(const void* item) override {
        Newest::OnNext(item);
        // Each wait has a scope of its own, so ending it cancels the old timer alone. Being under
        // the scope of the link, it also ends with the subscription.
        if (_wait) _wait->End();
        _wait = Scope::Under(*scope);
        After(_silence, *_wait, [self = shared_from_this(), this] { Release(); });
    }

private:
    const TimeSpan _silence;
    ScopePtr _wait;
};

class Ticks final : public Link {
public:
    // The base copies the pointer before the member moves it away, since bases are initialised
    // first.
    Ticks(std::shared_ptr<Newest> newest, ScopePtr scope) : Link(newest, std::move(scope)), _newest(std::move(newest)) {}

protected:
    void OnNext(const void*) override { _newest->Release(); }
    // Ends the ticks alone. The source runs on, and its newest item still comes out when it
    // completes.
    void OnEnd() override { scope->End(); }

private:
    const std::shared_ptr<Newest> _newest;
};

class Delayed final : public Link {
public:
    Delayed(SinkPtr out, const Kind& kind, TimeSpan by) : Link(std::move(out)), _kind(kind), _by(by) {}

protected:
    void OnNext(const void* item) override {
        Try([&] { After(_by, *scope, [out = out, item = Keep(item, _kind)] { out->Next(item.get()); }); });
    }
    void OnEnd() override {
        // As late as the items, or the end would overtake those that are still waiting.
        After(_by, *scope, [out = out] { out->Complete(); });
    }

private:
    const Kind& _kind;
    const TimeSpan _by;
};

class LimitedTime final : public Link {
public:
    // Copied and not moved into the base, because the second argument reads out as well and the
    // order of the two is not fixed.
    LimitedTime(SinkPtr out, TimeSpan limit) : Link(out, Scope::Under(*out->scope)), _limit(limit) {}
    // Starts the limit anew. It needs a link that is already held by a shared_ptr, so the first
    // call comes from Timeout and not from the constructor.
    void Wait() {
        if (_wait) _wait->End();
        _wait = Scope::Under(*scope);
        After(_limit, *_wait, [self = shared_from_this()] { self->Fail(std::make_exception_ptr(TimeoutError("nothing came in time"))); });
    }

protected:
    void OnNext(const void* item) override {
        // The limit counts from the arrival of an item, so the time spent in out->Next is part of
        // it.
        Wait();
        out->Next(item);
    }
    void OnError(std::exception_ptr error) override {
        // The pending wait ends with this scope, so no timeout can follow the end of the stream.
        scope->End();
        out->Fail(std::move(error));
    }
    void OnEnd() override {
        scope->End();
        out->Complete();
    }

private:
    const TimeSpan _limit;
    ScopePtr _wait;
};

class LaterStep final : public Link {
public:
    LaterStep(SinkPtr out, const Kind& kind) : Link(std::move(out)), _kind(kind) {}

protected:
    void OnNext(const void* item) override {
        Try([&] { MainLoop::Post([out = out, item = Keep(item, _kind)] { out->Next(item.get()); }); });
    }
    void OnError(std::exception_ptr error) override {
        // Takes the same way through the queue as the items, or it would overtake those posted
        // before it.
        MainLoop::Post([out = out, error] { out->Fail(error); });
    }
    void OnEnd() override {
        MainLoop::Post([out = out] { out->Complete(); });
    }

private:
    const Kind& _kind;
};

// `due` on a raster of `period`, so that late frames don't add up.
void Tick(const SinkPtr& out, std::int64_t count, TimeSpan due, TimeSpan period) {
    After(due - Clock::Now(), *out->scope, [out, count, due, period] {
        out->Next(&count);
        // The handler may have ended the subscription, and then no further tick is set up.
        if (out->Over()) return;
        TimeSpan next = due + period;
        const std::int64_t late = (Clock::Now() - next).Ticks();
        // Skips the ticks that were missed. With a period of 100, a tick due at 100 and finished
        // at 350 has next = 200 and late = 150, and (150 / 100 + 1) * 100 moves it on to 400. The
        // count still grows by one. A period of zero is kept out of the division.
        if (late >= 0 && period.Ticks() > 0) next += TimeSpan((late / period.Ticks() + 1) * period.Ticks());
        Tick(out, count + 1, next, period);
    });
}

}  // namespace

RecipePtr Timer(TimeSpan due) {
    return MakeRecipe([due](const SinkPtr& out) {
        After(due, *out->scope, [out] {
            out->Next(&TheUnit);
            out->Complete();
        });
    });
}

RecipePtr Interval(TimeSpan first, TimeSpan period) {
    return MakeRecipe([first, period](const SinkPtr& out) {
        out->scope->MarkEvents();
        // The first tick is counted from the moment of subscribing, not from the making of the
        // recipe.
        Tick(out, 0, Clock::Now() + first, period);
    });
}

RecipePtr ThrottleFirst(RecipePtr source, TimeSpan silence) {
    return MakeRecipe([source, silence](const SinkPtr& out) { Run(source, std::make_shared<FirstThenSilence>(out, silence)); });
}

RecipePtr Throttle(RecipePtr source, const Kind& kind, TimeSpan silence) {
    return MakeRecipe([source, &kind, silence](const SinkPtr& out) { Run(source, std::make_shared<AfterSilence>(out, kind, silence)); });
}

RecipePtr Sample(RecipePtr source, const Kind& kind, RecipePtr ticks) {
    return MakeRecipe([source, &kind, ticks](const SinkPtr& out) {
        const auto newest = std::make_shared<Newest>(out, kind);
        Run(ticks, std::make_shared<Ticks>(newest, Scope::Under(*out->scope, false)));
        Run(source, newest);
    });
}

RecipePtr Delay(RecipePtr source, const Kind& kind, TimeSpan by) {
    return MakeRecipe([source, &kind, by](const SinkPtr& out) { Run(source, std::make_shared<Delayed>(out, kind, by)); });
}

RecipePtr Timeout(RecipePtr source, TimeSpan limit) {
    return MakeRecipe([source, limit](const SinkPtr& out) {
        const auto link = std::make_shared<LimitedTime>(out, limit);
        // Starts before the source does, so that one which never delivers anything runs into the
        // limit too.
        link->Wait();
        Run(source, link);
    });
}

RecipePtr ObserveOnMainThread(RecipePtr source, const Kind& kind) {
    return MakeRecipe([source, &kind](const SinkPtr& out) { Run(source, std::make_shared<LaterStep>(out, kind)); });
}

RecipePtr OnWorker(Function run) {
    return MakeRecipe([run](const SinkPtr& out) {
        struct Result {
            Kept item;
            std::exception_ptr error;
        };
        // Made anew for each run and shared by both functions: the first fills it on the pool, the
        // second reads it afterwards and is the only one to touch out. An exception is carried
        // over as a pointer and becomes the error of the stream.
        const auto result = std::make_shared<Result>();
        OnPool(
            [run, result] {
                try {
                    run.call(run.held.get(), nullptr, &result->item);
                } catch (...) {
                    result->error = std::current_exception();
                }
            },
            [out, result] {
                if (result->error) {
                    out->Fail(result->error);
                } else {
                    out->Next(result->item.get());
                    out->Complete();
                }
            });
    });
}

}  // namespace Vandrel::Erased
