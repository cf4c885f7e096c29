#pragma once

#include "streams/maybe.h"

namespace Vandrel {

// Its own name ends in theirs: "... Values = {Vandrel::Colour::Red, Vandrel::Colour::Green, (Vandrel::Colour)2, ...}]". One
// function for all of them costs the compiler a tenth of what one for each does.
template <class E, E... Values>
const char* ListOfEnumerators() {
    return __PRETTY_FUNCTION__;
}
Maybe<int> PlaceInList(std::string_view enumerators, std::string_view name);

// An enumerator from 0 to 63 by what the source calls it, in any letter case.
template <class E>
Maybe<E> EnumeratorNamed(std::string_view name) {
    const auto list = []<int... I>(std::integer_sequence<int, I...>) { return ListOfEnumerators<E, static_cast<E>(I)...>(); };
    const Maybe<int> found = PlaceInList(list(std::make_integer_sequence<int, 64>()), name);
    return found ? Maybe<E>(static_cast<E>(*found)) : Nothing;
}

}  // namespace Vandrel
