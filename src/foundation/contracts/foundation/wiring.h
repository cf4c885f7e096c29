#pragma once

#include "foundation/accessor.h"
#include "foundation/provider.h"

// For register.cpp and wiring files only: how long what an accessor gives lives. An accessor whose every call makes a new object says
// accessor.Provide(make) itself.
namespace Vandrel {

// One for all, made at the first call and kept in the Provider under the class's name, or under an id. Who empties that
// entry gets a new one at the next call.
template <class C, class T, class F>
void Singleton(const Accessor<T>& accessor, F make) {
    accessor.Provide([make]() -> std::shared_ptr<T> { return Provider::GetOrInstanciate<C>(make); });
}
template <class C, class T, class F>
void Singleton(const Accessor<T>& accessor, const char* id, F make) {
    accessor.Provide([make, id]() -> std::shared_ptr<T> { return Provider::GetOrInstanciate<C>(make, id); });
}

// The same for what only the register file itself hands on.
template <class T, class F>
std::shared_ptr<T> One(F make) {
    return Provider::GetOrInstanciate<T>(make);
}

}  // namespace Vandrel
