#pragma once

#include "streams/observable.h"

namespace Vandrel::Store {

// Tells the player that it takes a moment, if it does: usually it's done before that. What `show` returns takes it away again.
template <class T>
Observable<T> ShowWaiting(const Observable<T>& work, const std::function<std::function<void()>()>& show) {
    return Observable<T>::Defer([work, show] {
        const auto end = std::make_shared<std::function<void()>>();
        const Subscription late = Timer(TimeSpan::FromSeconds(0.5)).Subscribe(ForTheProcess, [end, show] { *end = show(); });
        const auto away = [end, late] {
            late.Dispose();
            if (const auto take = std::exchange(*end, nullptr)) take();
        };
        return work.Do(away).DoOnTerminate(away).Finally(away);
    });
}

}  // namespace Vandrel::Store
