#pragma once

#include "streams/observable.h"

namespace Vandrel {

// All values pass; f() runs before each one that is true, or false.
template <class F>
Observable<bool> DoOnTrue(const Observable<bool>& source, F f) {
    return source.Do([f](bool value) {
        if (value) f();
    });
}
template <class F>
Observable<bool> DoOnFalse(const Observable<bool>& source, F f) {
    return source.Do([f](bool value) {
        if (!value) f();
    });
}

}  // namespace Vandrel
