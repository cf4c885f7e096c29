#pragma once

#include <cstddef>
#include <cstdint>
#include <exception>
#include <initializer_list>
#include <memory>
#include <source_location>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "streams/lifetime.h"
#include "streams/time.h"

// What the typed streams hand to the operators, which are compiled once and know items only as const void*.
namespace Vandrel::Erased {

class Recipe;  // how to start a stream, as often as it's subscribed
class Sink;    // a running link of a chain: takes items
class Hub;     // subscribers of a subject
using RecipePtr = std::shared_ptr<const Recipe>;
using SinkPtr = std::shared_ptr<Sink>;
using HubPtr = std::shared_ptr<Hub>;
using Place = std::source_location;

// f is the held function; what `in` and `out` are depends on the operator.
using Thunk = void (*)(void* f, const void* in, void* out);
using Drop = void (*)(void*);

struct Function {
    std::shared_ptr<void> held;
    Thunk call = nullptr;
    explicit operator bool() const { return call; }
};
Function MakeFunction(void* held, Drop drop, Thunk call);
void FreePlain(void* held);

template <class F>
void DropHeld(void* held) {
    static_cast<F*>(held)->~F();
    ::operator delete(held);
}
template <class F>
Function Hold(F& f, Thunk call) {
    static_assert(alignof(F) <= alignof(std::max_align_t));
    if constexpr (std::is_trivially_destructible_v<F>) {
        return MakeFunction(::new (::operator new(sizeof(F))) F(std::move(f)), &FreePlain, call);
    } else {
        return MakeFunction(::new (::operator new(sizeof(F))) F(std::move(f)), &DropHeld<F>, call);
    }
}

// How to keep an item beyond the call that delivers it.
struct Kind {
    void* (*copy)(const void*);
    Drop drop;
};
template <class T>
void* CopyItem(const void* item) {
    return new T(*static_cast<const T*>(item));
}
template <class T>
void DropItem(void* item) {
    delete static_cast<T*>(item);
}
template <class T>
inline constexpr Kind KindOf{&CopyItem<T>, &DropItem<T>};

using Kept = std::shared_ptr<const void>;
Kept Keep(const void* item, const Kind& kind);

// Sends an item, an error or the end on; never throws.
void Pass(void* sink, const void* item);
void PassItem(const SinkPtr& sink, const void* item);
void PassError(const SinkPtr& sink, std::exception_ptr error);
void PassEnd(const SinkPtr& sink);
bool SinkEnded(const SinkPtr& sink);
std::shared_ptr<LifetimeState> SinkOwner(const SinkPtr& sink);

// Calls f with the exception as std::exception; one of another type becomes a std::runtime_error.
void WithException(const std::exception_ptr& error, void* f, void (*call)(void* f, const std::exception& error));

// Sources
RecipePtr Create(Function start);  // in: SinkPtr
RecipePtr Defer(Function make);    // out: RecipePtr
RecipePtr Start(Function run);     // out: Sink
RecipePtr Return(Kept item);
RecipePtr Empty();
RecipePtr Never();
RecipePtr Throw(std::exception_ptr error);
RecipePtr Timer(TimeSpan due);                        // Unit
RecipePtr Interval(TimeSpan first, TimeSpan period);  // std::int64_t
RecipePtr EveryUpdate();                              // TimeSpan
RecipePtr NextFrame();                                // Unit
RecipePtr OnWorker(Function run);                     // out: Kept

// Operators with functions. Unless said, in: item; out: Sink.
RecipePtr Select(RecipePtr source, Function f);
RecipePtr SelectMany(RecipePtr source, Function f);       // out: RecipePtr
RecipePtr ContinueWith(RecipePtr source, Function f);     // out: RecipePtr
RecipePtr Where(RecipePtr source, Function f);            // out: bool
RecipePtr TakeWhile(RecipePtr source, Function f);        // out: bool
RecipePtr SkipWhile(RecipePtr source, Function f);        // out: bool
RecipePtr Scan(RecipePtr source, Kept seed, Function f);  // in: const void*[2], sum and item; out: Kept. No seed: the first item
RecipePtr ScanFirst(RecipePtr source, const Kind& kind, Function f);
RecipePtr Pairwise(RecipePtr source, const Kind& kind, Function f);              // in: const void*[2]
RecipePtr DistinctUntilChanged(RecipePtr source, const Kind& kind, Thunk same);  // in: const void*[2]; out: bool
RecipePtr Distinct(RecipePtr source, const Kind& kind, Thunk same);
RecipePtr Catch(RecipePtr source, Function f);  // in: std::exception_ptr; out: RecipePtr, left empty to pass the error on
RecipePtr Finally(RecipePtr source, Function f);
RecipePtr DoOnSubscribe(RecipePtr source, Function f);
RecipePtr Do(RecipePtr source, Function next, Function error, Function end);

// Operators that join streams. in: const void*[n]
RecipePtr Zip(std::vector<RecipePtr> sources, std::vector<const Kind*> kinds, Function f);
RecipePtr CombineLatest(std::vector<RecipePtr> sources, std::vector<const Kind*> kinds, Function f);
RecipePtr WhenAll(std::vector<RecipePtr> sources, const Kind& kind, Function f);
RecipePtr WhenAllEnded(std::vector<RecipePtr> sources);  // Unit, whether they had items or not
RecipePtr Merge(std::vector<RecipePtr> sources);
RecipePtr Concat(std::vector<RecipePtr> sources);
RecipePtr Race(std::vector<RecipePtr> sources);

// Plain operators
RecipePtr First(RecipePtr source, bool orError);
RecipePtr Last(RecipePtr source, const Kind& kind, bool orError);
RecipePtr Take(RecipePtr source, std::int64_t n);
RecipePtr Skip(RecipePtr source, std::int64_t n);
RecipePtr TakeUntil(RecipePtr source, RecipePtr until);
RecipePtr StartWith(RecipePtr source, Kept item);
RecipePtr SwitchIfEmpty(RecipePtr source, RecipePtr other);
RecipePtr Repeat(RecipePtr source, std::int64_t times);  // below 0: for ever
RecipePtr Retry(RecipePtr source, std::int64_t times);   // how often it's tried in all; below 0: for ever
RecipePtr ThrottleFirst(RecipePtr source, TimeSpan silence);
RecipePtr Throttle(RecipePtr source, const Kind& kind, TimeSpan silence);
RecipePtr Sample(RecipePtr source, const Kind& kind, RecipePtr ticks);
RecipePtr Delay(RecipePtr source, const Kind& kind, TimeSpan by);
RecipePtr Timeout(RecipePtr source, TimeSpan limit);
RecipePtr ObserveOnMainThread(RecipePtr source, const Kind& kind);
RecipePtr AsUnit(RecipePtr source);
RecipePtr AsEvents(RecipePtr source);
RecipePtr OrLog(RecipePtr source, Place place);
RecipePtr BoundTo(RecipePtr source, std::shared_ptr<LifetimeState> owner);

// One run of a source for all who subscribe. kept: how many items a late subscriber gets; below 0 all.
struct Shared;
std::shared_ptr<Shared> Share(RecipePtr source, const Kind* kind, std::int64_t kept);
RecipePtr SharedItems(std::shared_ptr<Shared> shared);
RecipePtr RefCount(std::shared_ptr<Shared> shared);
Subscription Connect(const std::shared_ptr<Shared>& shared, const std::shared_ptr<LifetimeState>& owner, Place place);

Subscription Subscribe(const RecipePtr& source, const std::shared_ptr<LifetimeState>& owner, Function next, Function error, Function end,
                       Place place);

// Subjects
HubPtr MakeHub(const Kind* kind, std::int64_t kept);
RecipePtr HubItems(const HubPtr& hub);
void HubNext(const HubPtr& hub, const void* item);
void HubError(const HubPtr& hub, std::exception_ptr error);
void HubEnd(const HubPtr& hub);
bool HubWatched(const HubPtr& hub);

// Properties: a hub whose subscribers get the value as it is when their turn comes.
HubPtr MakeValueHub(const Kind& kind, Kept value);
RecipePtr HubChanges(const HubPtr& hub);
const Kept& HubValue(const HubPtr& hub);
void HubSet(const HubPtr& hub, Kept value);

}  // namespace Vandrel::Erased
