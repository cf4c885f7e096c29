#pragma once

#include "streams/erased.h"
#include "streams/maybe.h"
#include "streams/unit.h"

namespace Vandrel {

template <class T>
class Observable;
template <class T>
class Connectable;
template <class T>
class Emitter;

// The error of Timeout.
class TimeoutError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};
// The error of First and Last when a stream ends without an item.
class EmptyStreamError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Where what goes wrong inside handlers is told, with its place. Callable from any thread; standard error at first.
using StreamLog = void (*)(const std::string& text);
void SetStreamLog(StreamLog log);
void LogStreamError(const std::string& where, const std::exception_ptr& error);
std::string TextOf(const std::exception_ptr& error);
// One of these, or of what derives from them.
template <class... E>
bool IsA(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        return (dynamic_cast<const E*>(&known) || ...);
    } catch (...) {
        return false;
    }
}

// The typed half of the operators: one thin function a call, which turns pointers into items.
namespace Erased {

struct NoHandler {};

template <class S>
concept IsObservable = requires(const S& s) {
    typename S::Item;
    s.Recipe();
};

// A function may take the item or nothing.
template <class F, class T>
constexpr decltype(auto) Call(F& f, const T& item) {
    if constexpr (requires { f(item); }) {
        return f(item);
    } else {
        return f();
    }
}
template <class F, class T>
using ResultOf = std::remove_cvref_t<decltype(Call(std::declval<F&>(), std::declval<const T&>()))>;

template <class F, class T>
void CallAndPass(void* f, const void* item, void* sink) {
    auto&& result = Call(*static_cast<F*>(f), *static_cast<const T*>(item));
    Pass(sink, &result);
}
template <class F, class T>
void CallFlag(void* f, const void* item, void* flag) {
    *static_cast<bool*>(flag) = Call(*static_cast<F*>(f), *static_cast<const T*>(item));
}
template <class F, class T>
void CallStream(void* f, const void* item, void* recipe) {
    *static_cast<RecipePtr*>(recipe) = Call(*static_cast<F*>(f), *static_cast<const T*>(item)).Recipe();
}
template <class F, class T>
void CallOnly(void* f, const void* item, void*) {
    (void)Call(*static_cast<F*>(f), *static_cast<const T*>(item));
}
template <class F>
void CallPlain(void* f, const void*, void*) {
    (*static_cast<F*>(f))();
}
template <class F>
void CallError(void* f, const void* error, void*) {
    const auto& e = *static_cast<const std::exception_ptr*>(error);
    if constexpr (requires(F & f) { f(e); }) {
        (*static_cast<F*>(f))(e);
    } else if constexpr (requires(F & f, const std::exception& x) { f(x); }) {
        WithException(e, f, [](void* f, const std::exception& x) { (*static_cast<F*>(f))(x); });
    } else {
        (*static_cast<F*>(f))();
    }
}
template <class F, class A, class B>
void CallPair(void* f, const void* items, void* sink) {
    auto both = static_cast<const void* const*>(items);
    auto&& result = (*static_cast<F*>(f))(*static_cast<const A*>(both[0]), *static_cast<const B*>(both[1]));
    Pass(sink, &result);
}
template <class T>
void AreSame(void*, const void* items, void* flag) {
    auto both = static_cast<const void* const*>(items);
    *static_cast<bool*>(flag) = *static_cast<const T*>(both[0]) == *static_cast<const T*>(both[1]);
}
struct MakePair {
    template <class A, class B>
    std::pair<A, B> operator()(const A& a, const B& b) const {
        return {a, b};
    }
};

template <class F>
Function HoldPlain(F& f) {
    return Hold(f, &CallPlain<F>);
}
template <class F, class T>
Function HoldHandler(F& f) {
    if constexpr (std::is_same_v<F, NoHandler>) {
        return {};
    } else {
        static_assert(!IsObservable<ResultOf<F, T>>, "this handler returns a stream that nobody would subscribe to: use SelectMany");
        return Hold(f, &CallOnly<F, T>);
    }
}
template <class F>
Function HoldError(F& f) {
    if constexpr (std::is_same_v<F, NoHandler>) {
        return {};
    } else {
        return Hold(f, &CallError<F>);
    }
}
template <class F>
Function HoldEnd(F& f) {
    if constexpr (std::is_same_v<F, NoHandler>) {
        return {};
    } else {
        return Hold(f, &CallPlain<F>);
    }
}

}  // namespace Erased

// Something that takes time: any number of items, then an end or an error. Nothing happens until it's subscribed to,
// and each subscription runs it afresh. Main thread only.
//
//     _view->BuyClicked()
//         .SelectMany([this] { return _wallet->Spend(50, "hat").OrLog(); })
//         .Subscribe(_view, [this](bool paid) { _view->ShowPaid(paid); });
//
// Functions take the item or nothing. One that throws ends the stream in that error, except on streams of events
// (subjects, properties, clicks, frames, intervals, the broker), where it's logged and costs that item.
template <class T>
class [[nodiscard]] Observable {
public:
    using Item = T;
    explicit Observable(Erased::RecipePtr recipe) : _recipe(std::move(recipe)) {}
    const Erased::RecipePtr& Recipe() const { return _recipe; }

    // --- Sources ---

    // start(Emitter<T>) runs at each subscription; the emitter may be kept and used later.
    template <class F>
    static Observable Create(F start) {
        return Observable(Erased::Create(Erased::Hold(
            start, [](void* f, const void* sink, void*) { (*static_cast<F*>(f))(Emitter<T>(*static_cast<const Erased::SinkPtr*>(sink))); })));
    }
    // make() gives the stream, anew for each subscription.
    template <class F>
    static Observable Defer(F make) {
        return Observable(Erased::Defer(Erased::Hold(make, [](void* f, const void*, void* recipe) {
            *static_cast<Erased::RecipePtr*>(recipe) = Observable((*static_cast<F*>(f))()).Recipe();
        })));
    }
    // What run() returns, at each subscription.
    template <class F>
    static Observable Start(F run) {
        return Observable(Erased::Start(Erased::Hold(run, [](void* f, const void*, void* sink) {
            if constexpr (std::is_void_v<decltype((*static_cast<F*>(f))())>) {
                (*static_cast<F*>(f))();
                const T done{};
                Erased::Pass(sink, &done);
            } else {
                const T item = (*static_cast<F*>(f))();
                Erased::Pass(sink, &item);
            }
        })));
    }
    static Observable Return(T item) { return Observable(Erased::Return(Erased::Keep(&item, Erased::KindOf<T>))); }
    static Observable From(std::vector<T> items) {
        auto each = [items = std::move(items)] { return &items; };
        using F = decltype(each);
        return Observable(Erased::Start(Erased::Hold(each, [](void* f, const void*, void* sink) {
            for (const T& item : *(*static_cast<F*>(f))()) Erased::Pass(sink, &item);
        })));
    }
    static Observable Empty() { return Observable(Erased::Empty()); }
    static Observable Never() { return Observable(Erased::Never()); }
    static Observable Throw(std::exception_ptr error) { return Observable(Erased::Throw(std::move(error))); }
    template <class E>
    requires std::is_base_of_v<std::exception, E>
    static Observable Throw(E error) { return Observable(Erased::Throw(std::make_exception_ptr(std::move(error)))); }

    // --- Item by item ---

    template <class F>
    auto Select(F f) const {
        using R = Erased::ResultOf<F, T>;
        static_assert(!std::is_void_v<R>, "this function returns nothing: use Do");
        static_assert(!Erased::IsObservable<R>, "this function returns a stream: use SelectMany");
        return Observable<R>(Erased::Select(_recipe, Erased::Hold(f, &Erased::CallAndPass<F, T>)));
    }
    template <class F>
    Observable Where(F f) const {
        return Observable(Erased::Where(_recipe, Erased::Hold(f, &Erased::CallFlag<F, T>)));
    }
    // f gives a stream for each item; the items of all come as they arise.
    template <class F>
    auto SelectMany(F f) const {
        using R = Erased::ResultOf<F, T>;
        static_assert(Erased::IsObservable<R>, "SelectMany needs a function that returns a stream");
        return Observable<typename R::Item>(Erased::SelectMany(_recipe, Erased::Hold(f, &Erased::CallStream<F, T>)));
    }
    template <class R>
    Observable<R> SelectMany(Observable<R> next) const {
        return SelectMany([next] { return next; });
    }
    // Drops the items; once this stream has completed, goes on with the one that f() gives then.
    template <class F>
    auto ContinueWith(F f) const {
        using R = std::remove_cvref_t<decltype(f())>;
        static_assert(Erased::IsObservable<R>, "ContinueWith needs a function that returns a stream");
        return Observable<typename R::Item>(Erased::ContinueWith(_recipe, Erased::Hold(f, [](void* f, const void*, void* recipe) {
                                                                     *static_cast<Erased::RecipePtr*>(recipe) = (*static_cast<F*>(f))().Recipe();
                                                                 })));
    }
    template <class R>
    Observable<R> ContinueWith(Observable<R> next) const {
        return ContinueWith([next] { return next; });
    }
    // f(sum so far, item) gives the next sum; the seed itself isn't an item.
    template <class S, class F>
    Observable<S> Scan(S seed, F f) const {
        return Observable<S>(Erased::Scan(_recipe, Erased::Keep(&seed, Erased::KindOf<S>), Erased::Hold(f, &Observable::template CallScan<S, F>)));
    }
    // Without a seed the first item is the first sum.
    template <class F>
    Observable Scan(F f) const {
        return Observable(Erased::ScanFirst(_recipe, Erased::KindOf<T>, Erased::Hold(f, &Observable::template CallScan<T, F>)));
    }
    Observable<std::pair<T, T>> Pairwise() const { return Pairwise(Erased::MakePair{}); }
    // f(previous, current)
    template <class F>
    auto Pairwise(F f) const {
        using R = std::remove_cvref_t<decltype(f(std::declval<const T&>(), std::declval<const T&>()))>;
        return Observable<R>(Erased::Pairwise(_recipe, Erased::KindOf<T>, Erased::Hold(f, &Erased::CallPair<F, T, T>)));
    }
    // Drops what equals the item before it.
    Observable DistinctUntilChanged() const { return Observable(Erased::DistinctUntilChanged(_recipe, Erased::KindOf<T>, &Erased::AreSame<T>)); }
    // Drops what equals any item before it.
    Observable Distinct() const { return Observable(Erased::Distinct(_recipe, Erased::KindOf<T>, &Erased::AreSame<T>)); }
    Observable<Unit> AsUnit() const { return Observable<Unit>(Erased::AsUnit(_recipe)); }
    // Each item as another type that it converts to.
    template <class R>
    Observable<R> Cast() const {
        return Select([](const T& item) { return static_cast<R>(item); });
    }
    // For items that are shared_ptr: those that point to an R, seen as such.
    template <class R>
    Observable<std::shared_ptr<R>> OfType() const {
        return Select([](const T& item) { return std::dynamic_pointer_cast<R>(item); }).Where([](const std::shared_ptr<R>& item) {
            return item != nullptr;
        });
    }

    // --- Which items ---

    // The first item; a stream that ends without one ends in EmptyStreamError.
    Observable First() const { return Observable(Erased::First(_recipe, true)); }
    template <class F>
    Observable First(F f) const {
        return Where(std::move(f)).First();
    }
    // The first n items, or as many as there are.
    Observable Take(std::int64_t n) const { return Observable(Erased::Take(_recipe, n)); }
    Observable TakeOne() const { return Take(1); }
    Observable TakeWhile(auto f) const { return Observable(Erased::TakeWhile(_recipe, Erased::Hold(f, &Erased::CallFlag<decltype(f), T>))); }
    // Completes with the first item of the other stream.
    template <class R>
    Observable TakeUntil(const Observable<R>& other) const {
        return Observable(Erased::TakeUntil(_recipe, other.Recipe()));
    }
    // The last item; a stream that ends without one ends in EmptyStreamError.
    Observable Last() const { return Observable(Erased::Last(_recipe, Erased::KindOf<T>, true)); }
    // The last item, or none.
    Observable TakeLast() const { return Observable(Erased::Last(_recipe, Erased::KindOf<T>, false)); }
    Observable Skip(std::int64_t n) const { return Observable(Erased::Skip(_recipe, n)); }
    Observable SkipWhile(auto f) const { return Observable(Erased::SkipWhile(_recipe, Erased::Hold(f, &Erased::CallFlag<decltype(f), T>))); }
    Observable StartWith(T item) const { return Observable(Erased::StartWith(_recipe, Erased::Keep(&item, Erased::KindOf<T>))); }
    Observable DefaultIfEmpty(T item = T()) const { return SwitchIfEmpty(Return(std::move(item))); }
    Observable SwitchIfEmpty(const Observable& other) const { return Observable(Erased::SwitchIfEmpty(_recipe, other._recipe)); }

    // --- With other streams; see also the free functions below ---

    // The n-th items of both, joined by f, or as a pair.
    template <class B, class F>
    auto Zip(const Observable<B>& other, F f) const {
        using R = std::remove_cvref_t<decltype(f(std::declval<const T&>(), std::declval<const B&>()))>;
        return Observable<R>(
            Erased::Zip({_recipe, other.Recipe()}, {&Erased::KindOf<T>, &Erased::KindOf<B>}, Erased::Hold(f, &Erased::CallPair<F, T, B>)));
    }
    template <class B>
    Observable<std::pair<T, B>> Zip(const Observable<B>& other) const {
        return Zip(other, Erased::MakePair{});
    }
    // The newest items of both, each time one of them has a new one.
    template <class B, class F>
    auto CombineLatest(const Observable<B>& other, F f) const {
        using R = std::remove_cvref_t<decltype(f(std::declval<const T&>(), std::declval<const B&>()))>;
        return Observable<R>(
            Erased::CombineLatest({_recipe, other.Recipe()}, {&Erased::KindOf<T>, &Erased::KindOf<B>}, Erased::Hold(f, &Erased::CallPair<F, T, B>)));
    }
    template <class B>
    Observable<std::pair<T, B>> CombineLatest(const Observable<B>& other) const {
        return CombineLatest(other, Erased::MakePair{});
    }
    Observable Merge(const Observable& other) const { return Observable(Erased::Merge({_recipe, other._recipe})); }
    // The other is subscribed to once this one has completed.
    Observable Concat(const Observable& other) const { return Observable(Erased::Concat({_recipe, other._recipe})); }
    // Whichever speaks first; the other one is dropped.
    Observable Race(const Observable& other) const { return Observable(Erased::Race({_recipe, other._recipe})); }

    // --- Ends and errors ---

    // Subscribes again after each completion: n times in all, or for ever.
    Observable Repeat() const { return Observable(Erased::Repeat(_recipe, -1)); }
    Observable Repeat(std::int64_t n) const { return Observable(Erased::Repeat(_recipe, n)); }
    // Subscribes again after an error: n attempts in all, or for ever.
    Observable Retry() const { return Observable(Erased::Retry(_recipe, -1)); }
    Observable Retry(std::int64_t n) const { return Observable(Erased::Retry(_recipe, n)); }
    // After an error of type E goes on with the stream that f(error) gives; other errors pass.
    template <class E = std::exception, class F>
    Observable Catch(F f) const {
        return Observable(Erased::Catch(_recipe, Erased::Hold(f, [](void* f, const void* error, void* recipe) {
                                            try {
                                                std::rethrow_exception(*static_cast<const std::exception_ptr*>(error));
                                            } catch (const E& e) {
                                                *static_cast<Erased::RecipePtr*>(recipe) = Observable(Erased::Call(*static_cast<F*>(f), e)).Recipe();
                                            }
                                        })));
    }
    Observable Catch(const Observable& other) const {
        return Catch([other] { return other; });
    }
    // An error is logged, and the stream completes.
    Observable OrLog(std::source_location place = std::source_location::current()) const { return Observable(Erased::OrLog(_recipe, place)); }
    // Runs once when a subscription is over, whatever the way: completed, failed or disposed of.
    Observable Finally(auto f) const { return Observable(Erased::Finally(_recipe, Erased::HoldPlain(f))); }
    // Completes when the lifetime ends, and no function further up runs afterwards. Ends what a method returns that
    // captures `this`:  .BoundTo(_life)
    template <class Owner>
    Observable BoundTo(const Owner& owner) const {
        return Observable(Erased::BoundTo(_recipe, OwnerOf(owner)));
    }

    // --- On the way ---

    Observable Do(auto f) const { return Observable(Erased::Do(_recipe, Erased::HoldHandler<decltype(f), T>(f), {}, {})); }
    // f takes std::exception_ptr, const std::exception& or nothing.
    Observable DoOnError(auto f) const { return Observable(Erased::Do(_recipe, {}, Erased::HoldError(f), {})); }
    Observable DoOnCompleted(auto f) const { return Observable(Erased::Do(_recipe, {}, {}, Erased::HoldPlain(f))); }
    Observable DoOnSubscribe(auto f) const { return Observable(Erased::DoOnSubscribe(_recipe, Erased::HoldPlain(f))); }
    // Completed or failed, but not disposed of.
    Observable DoOnTerminate(auto f) const {
        const Erased::Function both = Erased::HoldPlain(f);
        return Observable(Erased::Do(_recipe, {}, both, both));
    }

    // --- Time, on the main loop's clock ---

    // The first item passes, and what follows within the time is dropped.
    Observable ThrottleFirst(TimeSpan silence) const { return Observable(Erased::ThrottleFirst(_recipe, silence)); }
    // An item passes once nothing has followed it for that time.
    Observable Throttle(TimeSpan silence) const { return Observable(Erased::Throttle(_recipe, Erased::KindOf<T>, silence)); }
    // The newest item at each tick, if there's a new one.
    Observable Sample(TimeSpan period) const { return Observable(Erased::Sample(_recipe, Erased::KindOf<T>, Erased::Interval(period, period))); }
    template <class R>
    Observable Sample(const Observable<R>& ticks) const {
        return Observable(Erased::Sample(_recipe, Erased::KindOf<T>, ticks.Recipe()));
    }
    // Items and completion come later; errors at once.
    Observable Delay(TimeSpan by) const { return Observable(Erased::Delay(_recipe, Erased::KindOf<T>, by)); }
    // Ends in TimeoutError when the first or the next item, or the end, doesn't come in time.
    Observable Timeout(TimeSpan limit) const { return Observable(Erased::Timeout(_recipe, limit)); }
    // Each item arrives as a later step of the main queue, also when already on the main thread.
    Observable ObserveOnMainThread() const { return Observable(Erased::ObserveOnMainThread(_recipe, Erased::KindOf<T>)); }
    // Marks a stream of events, see above.
    Observable AsEvents() const { return Observable(Erased::AsEvents(_recipe)); }

    // --- One run for many subscribers ---

    Connectable<T> Publish() const { return Connectable<T>(Erased::Share(_recipe, nullptr, 0)); }
    // Late subscribers get the last n items first, or all.
    Connectable<T> Replay() const { return Connectable<T>(Erased::Share(_recipe, &Erased::KindOf<T>, -1)); }
    Connectable<T> Replay(std::int64_t n) const { return Connectable<T>(Erased::Share(_recipe, &Erased::KindOf<T>, n)); }
    // Runs while it has subscribers.
    Observable Share() const { return Publish().RefCount(); }

    // --- Subscribing ---

    // The owner (a component, a Ref, a Lifetime, a Disposer, an Emitter, ForTheProcess) ends the subscription when it
    // goes. onError takes std::exception_ptr, const std::exception& or nothing; without one, errors are logged. An
    // exception in onNext is logged and costs that item.
    template <class Owner, class Next = Erased::NoHandler, class Error = Erased::NoHandler, class End = Erased::NoHandler>
    Subscription Subscribe(const Owner& owner, Next onNext = {}, Error onError = {}, End onCompleted = {},
                           std::source_location place = std::source_location::current()) const {
        return Erased::Subscribe(_recipe, OwnerOf(owner), Erased::HoldHandler<Next, T>(onNext), Erased::HoldError(onError),
                                 Erased::HoldEnd(onCompleted), place);
    }

private:
    template <class S, class F>
    static void CallScan(void* f, const void* items, void* kept) {
        auto both = static_cast<const void* const*>(items);
        const S next = (*static_cast<F*>(f))(*static_cast<const S*>(both[0]), *static_cast<const T*>(both[1]));
        *static_cast<Erased::Kept*>(kept) = Erased::Keep(&next, Erased::KindOf<S>);
    }

    Erased::RecipePtr _recipe;
};

// A stream that runs once for all its subscribers, from Connect on.
template <class T>
class [[nodiscard]] Connectable : public Observable<T> {
public:
    explicit Connectable(std::shared_ptr<Erased::Shared> shared) : Observable<T>(Erased::SharedItems(shared)), _shared(std::move(shared)) {}
    template <class Owner>
    Subscription Connect(const Owner& owner, std::source_location place = std::source_location::current()) const {
        return Erased::Connect(_shared, OwnerOf(owner), place);
    }
    // Connects with the first subscriber and stops with the last.
    Observable<T> RefCount() const { return Observable<T>(Erased::RefCount(_shared)); }

private:
    std::shared_ptr<Erased::Shared> _shared;
};

// What Create hands out to send items with. It's also an owner: what is subscribed with it ends with the subscription.
template <class T>
class Emitter {
public:
    explicit Emitter(Erased::SinkPtr sink) : _sink(std::move(sink)) {}
    void OnNext(const T& item) const { Erased::PassItem(_sink, &item); }
    void OnNext() const requires std::is_same_v<T, Unit> { OnNext(Unit()); }
    void OnError(std::exception_ptr error) const { Erased::PassError(_sink, std::move(error)); }
    template <class E>
    requires std::is_base_of_v<std::exception, E>
    void OnError(E error) const { OnError(std::make_exception_ptr(std::move(error))); }
    void OnCompleted() const { Erased::PassEnd(_sink); }
    // The only item, then the end.
    void Answer(const T& item) const {
        OnNext(item);
        OnCompleted();
    }
    // Nobody listens any more.
    bool Ended() const { return Erased::SinkEnded(_sink); }
    // Runs f once when the subscription is over, whatever the way.
    template <class F>
    void AtEnd(F f) const {
        Erased::SinkOwner(_sink)->AtEnd(std::move(f));
    }
    friend std::shared_ptr<LifetimeState> OwnerOf(const Emitter& emitter) { return Erased::SinkOwner(emitter._sink); }

private:
    Erased::SinkPtr _sink;
};

// --- Several streams at once: Merge(a, b, c) or Merge(list) ---

namespace Erased {
template <class T>
std::vector<RecipePtr> RecipesOf(const std::vector<Observable<T>>& streams) {
    std::vector<RecipePtr> recipes;
    for (const auto& stream : streams) recipes.push_back(stream.Recipe());
    return recipes;
}
}  // namespace Erased

template <class T, class... More>
Observable<T> Merge(const Observable<T>& first, const More&... more) {
    return Observable<T>(Erased::Merge({first.Recipe(), more.Recipe()...}));
}
template <class T>
Observable<T> Merge(const std::vector<Observable<T>>& streams) {
    return Observable<T>(Erased::Merge(Erased::RecipesOf(streams)));
}
// One after the other.
template <class T, class... More>
Observable<T> Concat(const Observable<T>& first, const More&... more) {
    return Observable<T>(Erased::Concat({first.Recipe(), more.Recipe()...}));
}
template <class T>
Observable<T> Concat(const std::vector<Observable<T>>& streams) {
    return Observable<T>(Erased::Concat(Erased::RecipesOf(streams)));
}
// Whichever speaks first.
template <class T, class... More>
Observable<T> Race(const Observable<T>& first, const More&... more) {
    return Observable<T>(Erased::Race({first.Recipe(), more.Recipe()...}));
}
template <class T>
Observable<T> Race(const std::vector<Observable<T>>& streams) {
    return Observable<T>(Erased::Race(Erased::RecipesOf(streams)));
}
// One Unit when all have completed, whether they had items or not.
template <class T, class... More>
Observable<Unit> WhenAllEnded(const Observable<T>& first, const More&... more) {
    return Observable<Unit>(Erased::WhenAllEnded({first.Recipe(), more.Recipe()...}));
}
template <class T>
Observable<Unit> WhenAllEnded(const std::vector<Observable<T>>& streams) {
    return Observable<Unit>(Erased::WhenAllEnded(Erased::RecipesOf(streams)));
}
// The last items of all, in the order of the list, when all have completed; no item if one of them had none.
template <class T>
Observable<std::vector<T>> WhenAll(const std::vector<Observable<T>>& streams) {
    auto join = [n = streams.size()](const void* items) {
        std::vector<T> all;
        for (std::size_t i = 0; i < n; ++i) all.push_back(*static_cast<const T*>(static_cast<const void* const*>(items)[i]));
        return all;
    };
    using F = decltype(join);
    return Observable<std::vector<T>>(
        Erased::WhenAll(Erased::RecipesOf(streams), Erased::KindOf<T>, Erased::Hold(join, [](void* f, const void* items, void* sink) {
                            const std::vector<T> all = (*static_cast<F*>(f))(items);
                            Erased::Pass(sink, &all);
                        })));
}
template <class T, class... More>
Observable<std::vector<T>> WhenAll(const Observable<T>& first, const More&... more) {
    return WhenAll(std::vector<Observable<T>>{first, more...});
}

// --- Time, on the main loop's clock ---

inline Observable<Unit> Timer(TimeSpan due) { return Observable<Unit>(Erased::Timer(due)); }
// Counts from 0: at `due`, then every `period`; at most one item a frame.
inline Observable<std::int64_t> Timer(TimeSpan due, TimeSpan period) { return Observable<std::int64_t>(Erased::Interval(due, period)); }
inline Observable<std::int64_t> Interval(TimeSpan period) { return Observable<std::int64_t>(Erased::Interval(period, period)); }
// Each frame from the next one on: the time since the frame before it.
inline Observable<TimeSpan> EveryUpdate() { return Observable<TimeSpan>(Erased::EveryUpdate()); }
inline Observable<Unit> NextFrame() { return Observable<Unit>(Erased::NextFrame()); }

// Runs f on a worker thread, once for each subscription; what it returns arrives as a later step of the main queue,
// in the order asked. f must capture copies only, and never `this`.
template <class F>
auto OnWorker(F f) {
    using Result = std::remove_cvref_t<decltype(f())>;
    using R = std::conditional_t<std::is_void_v<Result>, Unit, Result>;
    return Observable<R>(Erased::OnWorker(Erased::Hold(f, [](void* f, const void*, void* kept) {
        if constexpr (std::is_void_v<Result>) {
            (*static_cast<F*>(f))();
            const Unit done;
            *static_cast<Erased::Kept*>(kept) = Erased::Keep(&done, Erased::KindOf<Unit>);
        } else {
            const R result = (*static_cast<F*>(f))();
            *static_cast<Erased::Kept*>(kept) = Erased::Keep(&result, Erased::KindOf<R>);
        }
    })));
}

}  // namespace Vandrel
