#pragma once

#include "streams/lifetime.h"
#include "streams/observable.h"
#include "streams/scheduler.h"

namespace Vandrel::Shell {

void ShowSpinner(bool waiting);  // over everything, which can't be tapped meanwhile
// As NavigationService::ShowSpinnerLoadingView, over a screen that isn't dimmed: where waits are short and many, it would flicker.
void ShowSpinnerOverBrightScreen();

using ShowWaiting = std::function<void(bool waiting)>;

// Shows that something takes a moment, until it is there, or nobody waits for it any more. Whoever has it at once sees
// nothing of it.
template <class T>
Observable<T> Awaited(const Observable<T>& stream, const ShowWaiting& show, TimeSpan after = TimeSpan::FromSeconds(0.3)) {
    return Observable<T>::Defer([stream, show, after] {
        const auto patience = std::make_shared<Disposer>();
        Timer(after).Subscribe(*patience, [patience = patience.get(), show] {
            show(true);
            patience->Add([show] { show(false); });
        });
        const auto end = [patience] { patience->Clear(); };
        return stream.Do(end).DoOnTerminate(end).Finally(end);
    });
}

}  // namespace Vandrel::Shell
