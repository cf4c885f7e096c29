/*
 * Runs a coroutine as a stream that gives one unit item when it finishes, or fails with the error
 * its promise holds. Start creates and resumes it; WaitFor runs a source for it and resumes it
 * when that ends, unless it ended at once. Sinks that wait share the run and so keep it alive.
 */
#include "streams/routine.h"

#include "running.h"

namespace Vandrel::Erased {

class RoutineRun final : public std::enable_shared_from_this<RoutineRun> {
public:
    RoutineRun(SinkPtr out, Function make) : out(std::move(out)), _make(std::move(make)) {}
    ~RoutineRun() { Destroy(); }

    void Start() {
        _make.call(_make.held.get(), nullptr, &_handle);
        _handle.promise().run = this;
        // What the routine holds goes with the subscription, not only with the last who waits.
        out->scope->AtEnd([weak = weak_from_this()] {
            // A running coroutine can't be destroyed from inside; Resume does it once control is
            // back.
            if (const auto run = weak.lock(); run && !run->_running) run->Destroy();
        });
        Resume();
    }

    void Resume() {
        if (out->Over() || !_handle) return;
        const auto self = shared_from_this();
        _running = true;
        _handle.resume();
        _running = false;
        if (out->Over()) {
            Destroy();
        } else if (_handle.done()) {
            // Copied first, since the promise goes with the coroutine in Destroy.
            const auto failure = _handle.promise().error;
            Destroy();
            if (failure) {
                out->Fail(failure);
            } else {
                out->Next(&TheUnit);
                out->Complete();
            }
        }
    }

    const SinkPtr out;
    std::exception_ptr error;  // of the stream that was waited for

private:
    void Destroy() {
        // Cleared before destroying, so a call that comes back here finds nothing to destroy
        // twice.
        if (const auto handle = std::exchange(_handle, nullptr)) handle.destroy();
    }

    const Function _make;  // holds what the routine captured
    Vandrel::Routine::Handle _handle;
    bool _running = false;
};

bool WaitFor(RoutineRun& run, const RecipePtr& source, Function next) {
    class Awaited final : public Sink {
    public:
        Awaited(std::shared_ptr<RoutineRun> run, Function next)
            : Sink(Scope::Under(*run->out->scope, false)), _run(std::move(run)), _next(std::move(next)) {}
        bool atOnce = true;

    protected:
        void OnNext(const void* item) override { _next.call(_next.held.get(), item, nullptr); }
        void OnError(std::exception_ptr error) override {
            _run->error = std::move(error);
            OnEnd();
        }
        void OnEnd() override {
            scope->End();
            if (!atOnce) _run->Resume();
        }

    private:
        const std::shared_ptr<RoutineRun> _run;
        const Function _next;
    };
    const auto awaited = std::make_shared<Awaited>(run.shared_from_this(), std::move(next));
    Run(source, awaited);
    awaited->atOnce = false;
    // True means staying suspended. A source that ended inside Run gives false, as no Resume will
    // come. If the subscription is over it's true again, and Resume destroys the coroutine.
    return !awaited->Over() || run.out->Over();
}

// Emptied as it's read, so the next wait doesn't meet an old error.
std::exception_ptr TakeError(RoutineRun& run) { return std::exchange(run.error, nullptr); }

RecipePtr Routine(Function make) {
    return MakeRecipe([make](const SinkPtr& out) { std::make_shared<RoutineRun>(out, make)->Start(); });
}

}  // namespace Vandrel::Erased
