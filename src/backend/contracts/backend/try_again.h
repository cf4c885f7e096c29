#pragma once

#include "backend/http_errors.h"

// What is done about a connection that is gone.
namespace Vandrel {

constexpr TimeSpan TryAgainAfter = TimeSpan::FromSeconds(5);  // where nobody has to press anything for it

// For what is shown as soon as it can be had: asked for again until it comes.
template <class T>
Observable<T> UntilThere(const Observable<T>& asked) {
    return asked.Catch([](const std::exception&) { return Timer(TryAgainAfter).SelectMany(Observable<T>::Throw(std::current_exception())); }).Retry();
}

constexpr int RequestPatience = 5;  // seconds, for each try of what the player waits for

// For what the player waits for: three tries, a second apart, or a refusal. An answer may get lost on its way back; the
// same request, sent again, counts once and tells what became of it.
template <class T, class F>
Observable<T> UntilAnswered(const Observable<T>& request, F isFinal, int tries = 3) {
    return request.Catch([request, isFinal, tries] {
        const std::exception_ptr error = std::current_exception();
        if (tries <= 1 || isFinal(error)) return Observable<T>::Throw(error);
        return Timer(TimeSpan::FromSeconds(1)).SelectMany(UntilAnswered(request, isFinal, tries - 1));
    });
}
inline Observable<HttpWebResponse> UntilAnswered(const Observable<HttpWebResponse>& request) { return UntilAnswered(request, IsFinal); }

}  // namespace Vandrel
