#pragma once

#include "engine/ref.h"
#include "streams/observable.h"

namespace Vandrel {

class Button;

// A button's clicks: the first counts at once, further ones within the time are dropped.
Observable<Unit> OnClickThrottleFirst(const Ref<Button>& button, float seconds = 1);

// For a stream that has nothing to give: SwitchIfEmpty then takes it for an empty one.
class MaybeNullValueException : public std::runtime_error {
public:
    MaybeNullValueException() : std::runtime_error("Value cannot be null") {}
};
// The first item; when the stream ends without one, the items of other().
template <class T, class F>
Observable<T> SwitchIfEmpty(const Observable<T>& source, F other) {
    const auto nothing = [](const std::exception&) { return Observable<T>::Empty(); };
    return source.Take(1).template Catch<MaybeNullValueException>(nothing).SwitchIfEmpty(Observable<T>::Defer(std::move(other)));
}
// The first item; after an error of type E the items of other().
template <class E = std::exception, class T, class F>
Observable<T> SwitchIfError(const Observable<T>& source, F other) {
    return source.Take(1).template Catch<E>([other] { return other(); });
}
// The same for errors that fit.
template <class T, class P, class F>
Observable<T> CatchErrorWhere(const Observable<T>& source, P fits, F other) {
    return source.Take(1).Catch([fits, other](const std::exception& error) { return fits(error) ? other().Recipe() : Erased::RecipePtr(); });
}
// transform(const std::exception&) gives the error to end in instead.
template <class T, class F>
Observable<T> SelectError(const Observable<T>& source, F transform) {
    return source.Catch([transform](const std::exception& error) { return Observable<T>::Throw(transform(error)); });
}
// Ends at the first item for which f gives Nothing.
template <class T, class F>
auto SelectMaybe(const Observable<T>& source, F f) {
    using M = std::remove_cvref_t<decltype(f(std::declval<const T&>()))>;
    return source.Select(std::move(f)).TakeWhile([](const M& item) { return item.HasValue(); }).Select([](const M& item) { return item.Value(); });
}

}  // namespace Vandrel
