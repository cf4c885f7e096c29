#pragma once

#include <memory>
#include <type_traits>
#include <utility>

namespace Vandrel {

class LifetimeState;

// Something that ends with a lifetime. It leaves the lifetime's list by itself when destroyed.
class Ending {
public:
    Ending() = default;
    Ending(const Ending&) = delete;
    Ending& operator=(const Ending&) = delete;
    virtual ~Ending() { Leave(); }
    void Leave();

protected:
    // Called once, after it left the list.
    virtual void OnEnd() = 0;
    // Called when everything must be over while its OnEnd is still running further up the stack.
    virtual void OnHurry() {}

private:
    friend class LifetimeState;
    LifetimeState* _of = nullptr;
    Ending* _before = nullptr;
    Ending* _after = nullptr;
};

// What subscriptions hang on. Whatever can own subscriptions holds one by shared_ptr, calls End when it goes, and
// has an overload, found beside its class:
//
//     std::shared_ptr<LifetimeState> OwnerOf(const MyKind& owner);
//
// For an owner that is already gone it returns LifetimeState::Gone(). Main thread only.
class LifetimeState {
public:
    LifetimeState() = default;
    LifetimeState(const LifetimeState&) = delete;
    LifetimeState& operator=(const LifetimeState&) = delete;
    virtual ~LifetimeState();

    static const std::shared_ptr<LifetimeState>& Gone();

    bool Ended() const { return _ended; }
    // Ends what hangs on it, in the order it came; what comes later ends at once.
    void End();
    // Ends what hangs on it; usable afterwards.
    void Clear();
    void Add(Ending& item);
    // Runs f once at the end (at once if that's past).
    template <class F>
    void AtEnd(F f) {
        AddAction(new F(std::move(f)), [](void* held) {
            const std::unique_ptr<F> f(static_cast<F*>(held));
            (*f)();
        });
    }

protected:
    bool _lastFirst = false;

private:
    friend class Ending;
    void AddAction(void* held, void (*runAndFree)(void* held));
    void EndAll(bool lastFirst);
    Ending* _first = nullptr;
    Ending* _last = nullptr;
    LifetimeState* _clearing = nullptr;  // what a Clear that is under way still has to end; there, whose it is
    Ending* _current = nullptr;          // there, the one whose OnEnd is running
    bool _ended = false;
};

// Makes an object an owner of subscriptions, which end before its memory goes. Always the last member:
//
//     Lifetime _life;
class Lifetime {
public:
    Lifetime() : _state(std::make_shared<LifetimeState>()) {}
    Lifetime(const Lifetime&) = delete;
    Lifetime& operator=(const Lifetime&) = delete;
    ~Lifetime() { _state->End(); }
    // Before its time: nothing can be subscribed with it afterwards.
    void End() { _state->End(); }

    friend const std::shared_ptr<LifetimeState>& OwnerOf(const Lifetime& life) { return life._state; }

private:
    std::shared_ptr<LifetimeState> _state;
};

// A handle to a running subscription; ignoring it is fine, since the owner ends it anyway.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::weak_ptr<LifetimeState> scope) : _scope(std::move(scope)) {}
    void Dispose() const {
        if (auto scope = _scope.lock()) scope->End();
    }
    bool Active() const {
        auto scope = _scope.lock();
        return scope && !scope->Ended();
    }

private:
    std::weak_ptr<LifetimeState> _scope;
};

// A bag of subscriptions, emptied as often as needed and usable after each time. Copies are the same bag; its
// subscriptions end with the last of them.
class Disposer {
public:
    Disposer() : _state(std::make_shared<LifetimeState>()) {}
    static Disposer Create() { return Disposer(); }

    const Disposer& Add(const Subscription& subscription) const {
        if (subscription.Active()) _state->AtEnd([subscription] { subscription.Dispose(); });
        return *this;
    }
    // Anything else to be done when the bag is emptied.
    template <class F>
    requires requires(F f) { f(); }
    const Disposer& Add(F f) const {
        _state->AtEnd(std::move(f));
        return *this;
    }
    // Ends everything in the bag, in the order it came.
    void Dispose() const { _state->Clear(); }
    void Clear() const { _state->Clear(); }

    friend const std::shared_ptr<LifetimeState>& OwnerOf(const Disposer& bag) { return bag._state; }

private:
    std::shared_ptr<LifetimeState> _state;
};

// The owner of what runs until the program ends:  stream.Subscribe(ForTheProcess, ...)
struct Process {};
inline constexpr Process ForTheProcess{};
const std::shared_ptr<LifetimeState>& OwnerOf(Process);

// So that `this` is an owner where *this is one.
template <class T>
std::shared_ptr<LifetimeState> OwnerOf(T* owner) {
    return OwnerOf(*owner);
}

}  // namespace Vandrel
