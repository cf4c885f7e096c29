#pragma once

#include "shell/waiting.h"

namespace Vandrel::Store {

// As Shell::Awaited, with a popup that says so. What `show` returns takes it away again.
template <class T>
Observable<T> ShowWaiting(const Observable<T>& work, const std::function<std::function<void()>()>& show) {
    const auto takeAway = std::make_shared<std::function<void()>>();
    const auto toggle = [show, takeAway](bool waiting) {
        if (waiting) *takeAway = show();
        else (*takeAway)();
    };
    return Shell::Awaited(work, toggle, TimeSpan::FromSeconds(0.5));
}

}  // namespace Vandrel::Store
