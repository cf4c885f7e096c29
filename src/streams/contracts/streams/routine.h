#pragma once

#include <coroutine>

#include "streams/observable.h"

namespace Vandrel {

// What a frame-stepped routine returns. It runs on the main thread, from one co_await to the next:
//
//     Observable<Unit> Blink() {
//         return RunRoutine([light = _light]() -> Routine {
//             for (int i = 0; i < 3; ++i) {
//                 light->Toggle();
//                 co_await Seconds(0.2);
//             }
//             co_await NextFrame();               // any stream: goes on once that has ended
//             Maybe<int> last = co_await Count(); // its last item; an error is thrown here
//         });
//     }
//
// The compiler can't take a list in braces inside a co_await expression ("array used as initializer"): name it before.
class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;
    explicit Routine(Handle handle) : _handle(handle) {}
    Routine(Routine&& o) noexcept : _handle(std::exchange(o._handle, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (_handle) _handle.destroy();
    }
    Handle Release() { return std::exchange(_handle, nullptr); }

private:
    Handle _handle;
};

namespace Erased {

// One run of a routine: holds the function that made it, since that holds what the routine captured.
class RoutineRun;
// False if the stream has ended already, so that the routine goes on at once.
bool WaitFor(RoutineRun& run, const RecipePtr& source, Function next);
std::exception_ptr TakeError(RoutineRun& run);
RecipePtr Routine(Function make);  // out: Vandrel::Routine::Handle

template <class T>
struct AwaitStream {
    RecipePtr source;
    RoutineRun* run = nullptr;
    Maybe<T> last{};

    bool await_ready() const { return false; }
    template <class P>
    bool await_suspend(std::coroutine_handle<P> handle) {
        run = handle.promise().run;
        auto keep = [this](const T& item) { last = item; };
        return WaitFor(*run, source, Hold(keep, &CallOnly<decltype(keep), T>));
    }
    Maybe<T> await_resume() {
        if (auto error = TakeError(*run)) std::rethrow_exception(error);
        return std::move(last);
    }
};

}  // namespace Erased

struct Routine::promise_type {
    Erased::RoutineRun* run = nullptr;
    std::exception_ptr error;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
    template <class T>
    Erased::AwaitStream<T> await_transform(const Observable<T>& stream) {
        return {stream.Recipe()};
    }
};

// Starts the routine that make() returns at each subscription, and stops it with the subscription. One Unit at its end.
template <class F>
Observable<Unit> RunRoutine(F make) {
    return Observable<Unit>(Erased::Routine(
        Erased::Hold(make, [](void* f, const void*, void* handle) { *static_cast<Routine::Handle*>(handle) = (*static_cast<F*>(f))().Release(); })));
}

inline Observable<Unit> Seconds(double n) { return Timer(TimeSpan::FromSeconds(n)); }

}  // namespace Vandrel
