/*
 * Connects sources to sinks and decides where exceptions go. Subscribe puts a scope under the
 * owner and a Subscriber at the lower end, then runs the source into it. What is thrown on the way
 * becomes an error of the stream while that is open, and a line in the log afterwards.
 */
#include "running.h"

namespace Vandrel::Erased {

std::shared_ptr<Scope> Scope::Under(Scope& parent, bool passesEvents) {
    auto scope = std::make_shared<Scope>(parent.place);
    if (passesEvents) scope->_follows = &parent;
    // Under a parent that has ended, Add calls the new scope's OnEnd at once.
    parent.Add(*scope);
    return scope;
}

void Scope::MarkEvents() {
    // Stops at a scope already marked, since the walk that marked it went on upwards too.
    for (Scope* scope = this; scope && !scope->_events; scope = scope->_follows) scope->_events = true;
}

// To be called inside a catch block, where there is a current exception. With events only the one
// item is lost and the stream goes on; otherwise the first exception ends this link and is passed
// down.
void Link::Thrown() {
    const auto error = std::current_exception();
    if (scope->IsEvents()) {
        LogAt(scope->place, "an event was lost", error);
    } else if (!Over()) {
        _over = true;
        out->Fail(error);
    } else {
        LogAt(scope->place, "after the end", error);
    }
}

void Run(const RecipePtr& source, const SinkPtr& out) {
    if (out->Over()) return;
    try {
        source->Run(out);
    } catch (...) {
        const auto error = std::current_exception();
        if (out->Over()) {
            LogAt(out->scope->place, "after the end", error);
        } else {
            out->Fail(error);
        }
    }
}

Function MakeFunction(void* held, Drop drop, Thunk call) { return {std::shared_ptr<void>(held, drop), call}; }
// Frees memory without running a destructor, so it suits only what needs none.
void FreePlain(void* held) { ::operator delete(held); }
Kept Keep(const void* item, const Kind& kind) { return {kind.copy(item), kind.drop}; }

void Pass(void* sink, const void* item) { static_cast<Sink*>(sink)->Next(item); }
void PassItem(const SinkPtr& sink, const void* item) {
    const SinkPtr held = sink;  // whoever holds the emitter may go meanwhile
    held->Next(item);
}
void PassError(const SinkPtr& sink, std::exception_ptr error) {
    const SinkPtr held = sink;
    held->Fail(std::move(error));
}
void PassEnd(const SinkPtr& sink) {
    const SinkPtr held = sink;
    held->Complete();
}
bool SinkEnded(const SinkPtr& sink) { return sink->Over(); }
std::shared_ptr<LifetimeState> SinkOwner(const SinkPtr& sink) { return sink->scope; }

namespace {

// The lower end of a chain: the handlers given to Subscribe.
class Subscriber final : public Sink {
public:
    Subscriber(ScopePtr scope, Function next, Function error, Function end)
        : Sink(std::move(scope)), _next(std::move(next)), _error(std::move(error)), _end(std::move(end)) {}

protected:
    void OnNext(const void* item) override { Handle(_next, item); }
    void OnError(std::exception_ptr error) override {
        if (_error) {
            // The handler is given a pointer to the exception_ptr, not to the exception.
            Handle(_error, &error);
        } else {
            LogAt(scope->place, "nobody handled", error);
        }
        // Comes last, so the handler still runs before what belongs to the subscription ends.
        scope->End();
    }
    void OnEnd() override {
        Handle(_end, nullptr);
        scope->End();
    }

private:
    // A missing handler is skipped. One that throws is only logged, so a bad item doesn't end the
    // subscription.
    void Handle(const Function& f, const void* in) {
        if (!f) return;
        try {
            f.call(f.held.get(), in, nullptr);
        } catch (...) {
            LogAt(scope->place, "in a handler", std::current_exception());
        }
    }

    const Function _next, _error, _end;
};

}  // namespace

Subscription Subscribe(const RecipePtr& source, const std::shared_ptr<LifetimeState>& owner, Function next, Function error, Function end,
                       Place place) {
    // Without a living owner the source is never run and the Subscription is empty.
    if (!owner || owner->Ended()) return {};
    const auto scope = std::make_shared<Scope>(place);
    // Added before the run, so a source that ends the owner while starting ends this scope too.
    owner->Add(*scope);
    const RecipePtr held = source;  // whoever has it as a member may go meanwhile
    Run(held, std::make_shared<Subscriber>(scope, std::move(next), std::move(error), std::move(end)));
    return Subscription(scope);
}

}  // namespace Vandrel::Erased
