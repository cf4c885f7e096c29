#pragma once

#include "foundation/numbers.h"

namespace Vandrel {

// How the source calls the enumerators of E from 0 on, empty where there is none.
template <class E>
class Enumerators {
public:
    static constexpr int Most = 64;
    static const std::array<std::string_view, Most>& Names() {
        static constexpr auto all = []<int... I>(std::integer_sequence<int, I...>) {
            return std::array<std::string_view, Most>{NameOf<static_cast<E>(I)>()...};
        }(std::make_integer_sequence<int, Most>());
        return all;
    }

private:
    template <E Value>
    static constexpr std::string_view NameOf() {
        std::string_view name = __PRETTY_FUNCTION__;  // "... [with E Value = Vandrel::Colour::Red; E = ...]", or "(Vandrel::Colour)5"
        name.remove_prefix(name.find("Value = ") + 8);
        name = name.substr(0, name.find_first_of(";]"));
        return name.front() == '(' ? std::string_view() : name.substr(name.rfind(':') + 1);
    }
};

// In any letter case.
template <class E>
Maybe<E> EnumeratorNamed(std::string_view name) {
    const std::string wanted = Lowered(Trimmed(name));
    const auto& names = Enumerators<E>::Names();
    for (std::size_t i = 0; i < names.size(); ++i)
        if (!wanted.empty() && Lowered(names[i]) == wanted) return static_cast<E>(i);
    return Nothing;
}

}  // namespace Vandrel
