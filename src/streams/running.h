#pragma once

#include <functional>

#include "streams/observable.h"

// The running half of streams.
//
// Who keeps what: a source (a subject's seat, a timer, a step of the main queue) holds the first link, each link the
// next one down to the subscriber, and every link its scope. Scopes hold nothing, they only know what to end. So a
// chain goes when its source forgets it, and no ring arises. Whoever calls a link holds it during the call; a link
// never lets go of the next one, so everything below is safe while a handler ends subscriptions or destroys owners.
//
// Whoever makes a scope ends it when the part that runs in it has completed or failed.
namespace Vandrel::Erased {

// The stretch of a chain that ends together.
class Scope final : public LifetimeState, public Ending, public std::enable_shared_from_this<Scope> {
public:
    explicit Scope(Place place) : place(place) { _lastFirst = true; }
    ~Scope() override { Leave(); }
    // A part of a longer chain. If it turns out to be a stream of events, so does what follows it, where that's said.
    static std::shared_ptr<Scope> Under(Scope& parent, bool passesEvents = true);

    bool IsEvents() const { return _events; }
    void MarkEvents();

    const Place place;  // of the subscription, for the log

protected:
    void OnEnd() override {
        const auto self = weak_from_this().lock();
        End();
    }
    void OnHurry() override { OnEnd(); }

private:
    Scope* _follows = nullptr;  // lives as long as the links in this scope
    bool _events = false;
};
using ScopePtr = std::shared_ptr<Scope>;

class Sink : public std::enable_shared_from_this<Sink> {
public:
    explicit Sink(ScopePtr scope) : scope(std::move(scope)) {}
    Sink(const Sink&) = delete;
    Sink& operator=(const Sink&) = delete;
    virtual ~Sink() = default;

    void Next(const void* item) {
        if (!Over()) OnNext(item);
    }
    void Fail(std::exception_ptr error) {
        if (Over()) return;
        _over = true;
        OnError(std::move(error));
    }
    void Complete() {
        if (Over()) return;
        _over = true;
        OnEnd();
    }
    bool Over() const { return _over || scope->Ended(); }

    const ScopePtr scope;

protected:
    virtual void OnNext(const void* item) = 0;
    virtual void OnError(std::exception_ptr error) = 0;
    virtual void OnEnd() = 0;
    bool _over = false;
};

// A link that hands on what it doesn't override.
class Link : public Sink {
public:
    explicit Link(SinkPtr out) : Sink(out->scope), out(std::move(out)) {}
    Link(SinkPtr out, ScopePtr scope) : Sink(std::move(scope)), out(std::move(out)) {}

protected:
    void OnNext(const void* item) override { out->Next(item); }
    void OnError(std::exception_ptr error) override { out->Fail(std::move(error)); }
    void OnEnd() override { out->Complete(); }

    // Runs a function of the program; false if it threw or the subscription ended in it.
    template <class F>
    bool Try(F f) {
        try {
            f();
            return !Over();
        } catch (...) {
            Thrown();
            return false;
        }
    }
    void Thrown();

    const SinkPtr out;
};

class Recipe {
public:
    virtual ~Recipe() = default;
    virtual void Run(const SinkPtr& out) const = 0;
};

template <class F>
RecipePtr MakeRecipe(F run) {
    class Made final : public Recipe {
    public:
        explicit Made(F run) : _run(std::move(run)) {}
        void Run(const SinkPtr& out) const override { _run(out); }

    private:
        F _run;
    };
    return std::make_shared<Made>(std::move(run));
}

// Starts a stream; what its own functions throw is its error.
void Run(const RecipePtr& source, const SinkPtr& out);

void LogAt(const Place& place, const char* what, const std::exception_ptr& error);

// Runs f once the time has passed on the main loop's clock, unless the scope has ended before.
void After(TimeSpan by, Scope& scope, std::function<void()> f);
// The same in the next frame.
void AfterThisFrame(const ScopePtr& scope, std::function<void()> f);

// Runs `job` on a worker, then `then` on the main thread, in the order asked. Both are destroyed on the main thread.
void OnPool(std::function<void()> job, std::function<void()> then);

inline constexpr Unit TheUnit{};

}  // namespace Vandrel::Erased
