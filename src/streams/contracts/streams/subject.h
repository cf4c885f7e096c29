#pragma once

#include "streams/observable.h"

namespace Vandrel {

// Sends what it's told to whoever is subscribed at that moment, in the order in which they subscribed. Copies are the
// same subject, and it's a stream itself.
template <class T>
class Subject : public Observable<T> {
public:
    Subject() : Subject(Erased::MakeHub(nullptr, 0)) {}

    void OnNext(const T& item) const { Erased::HubNext(_hub, &item); }
    void OnNext() const requires std::is_same_v<T, Unit> { OnNext(Unit()); }
    void OnError(std::exception_ptr error) const { Erased::HubError(_hub, std::move(error)); }
    template <class E>
    requires std::is_base_of_v<std::exception, E>
    void OnError(E error) const { OnError(std::make_exception_ptr(std::move(error))); }
    // Later subscribers complete at once.
    void OnCompleted() const { Erased::HubEnd(_hub); }
    bool HasObservers() const { return Erased::HubWatched(_hub); }

    // For others, who may only listen.
    Observable<T> AsObservable() const { return *this; }

protected:
    explicit Subject(Erased::HubPtr hub) : Observable<T>(Erased::HubItems(hub)), _hub(std::move(hub)) {}

private:
    Erased::HubPtr _hub;
};

// A subject that tells late subscribers its last n items first, or all, and then how it ended. Fit for answers that
// may be there before the question.
template <class T>
class ReplaySubject : public Subject<T> {
public:
    ReplaySubject() : Subject<T>(Erased::MakeHub(&Erased::KindOf<T>, -1)) {}
    explicit ReplaySubject(std::int64_t n) : Subject<T>(Erased::MakeHub(&Erased::KindOf<T>, n)) {}
};

// A value, and a stream of it: the value now, then each change. Setting an equal value changes nothing. Whoever sets it inside a handler is heard at once;
// those whose turn comes later get the value as it is then, once. Copies are the same property.
template <class T>
class Property : public Observable<T> {
public:
    explicit Property(T value = T()) : Property(Erased::MakeValueHub(Erased::KindOf<T>, Erased::Keep(&value, Erased::KindOf<T>))) {}

    T Value() const { return *static_cast<const T*>(Erased::HubValue(_hub).get()); }
    void Set(const T& value) const {
        if constexpr (requires {
                          { value == value } -> std::convertible_to<bool>;
                      }) {
            if (*static_cast<const T*>(Erased::HubValue(_hub).get()) == value) return;
        }
        SetAndNotify(value);
    }
    // Tells it also when it's equal to the one before.
    void SetAndNotify(const T& value) const { Erased::HubSet(_hub, Erased::Keep(&value, Erased::KindOf<T>)); }

    // For others, who may only listen.
    Observable<T> AsObservable() const { return *this; }
    // Later changes only.
    Observable<T> Changes() const { return Observable<T>(Erased::HubChanges(_hub)); }

private:
    explicit Property(Erased::HubPtr hub) : Observable<T>(Erased::HubItems(hub)), _hub(std::move(hub)) {}
    Erased::HubPtr _hub;
};

}  // namespace Vandrel
