#pragma once

#include <charconv>

#include "streams/observable.h"

namespace Vandrel {

std::int32_t CombineHashes(const std::int32_t* hashes, std::size_t count);
inline std::string ItemText(const std::string& item) { return item; }
inline std::string ItemText(const char* item) { return item ? item : ""; }
inline std::string ItemText(bool item) { return item ? "True" : "False"; }
inline std::string ItemText(char item) { return std::string(1, item); }
template <class T>
requires std::is_arithmetic_v<T> std::string ItemText(T item) {  // 2.5, not 2.500000
    std::array<char, 64> text;
    return {text.data(), std::to_chars(text.data(), text.data() + text.size(), item).ptr};
}
template <class T>
std::string ItemText(const Maybe<T>& item) {
    return item ? ItemText(*item) : "";
}

// Several values in one: compared item by item, fit as keys, written "(1, a)".
template <class... T>
class VandTuple : public std::tuple<T...> {
public:
    using std::tuple<T...>::tuple;
    const auto& Item1() const { return std::get<0>(*this); }
    const auto& Item2() const { return std::get<1>(*this); }
    const auto& Item3() const { return std::get<2>(*this); }
    const auto& Item4() const { return std::get<3>(*this); }
    const auto& Item5() const { return std::get<4>(*this); }
    const auto& Item6() const { return std::get<5>(*this); }
    const auto& Item7() const { return std::get<6>(*this); }
    auto Rest() const { return From<7>(std::make_index_sequence<sizeof...(T) - 7>()); }  // the eighth item and all behind it

    std::int32_t GetHashCode() const {
        return std::apply(
            [](const T&... items) {
                const std::int32_t hashes[] = {static_cast<std::int32_t>(std::hash<T>()(items))...};
                return CombineHashes(hashes, sizeof...(T));
            },
            static_cast<const std::tuple<T...>&>(*this));
    }
    std::string ToString() const {
        std::string text;
        std::apply([&](const T&... items) { ((text += (text.empty() ? "(" : ", ") + ItemText(items)), ...); },
                   static_cast<const std::tuple<T...>&>(*this));
        return text + ")";
    }

private:
    template <std::size_t Offset, std::size_t... I>
    auto From(std::index_sequence<I...>) const {
        return VandTuple<std::tuple_element_t<Offset + I, std::tuple<T...>>...>(std::get<Offset + I>(*this)...);
    }
};
template <class... T>
VandTuple(T...) -> VandTuple<T...>;

// For Select and Do: calls f with the items of a tuple or pair.
template <class F>
auto WithItems(F f) {
    return [f = std::move(f)](const auto& items) {
        if constexpr (requires { items.first; }) return f(items.first, items.second);
        else return std::apply(f, items);
    };
}

}  // namespace Vandrel

template <class... T>
struct std::hash<Vandrel::VandTuple<T...>> {
    std::size_t operator()(const Vandrel::VandTuple<T...>& tuple) const { return static_cast<std::size_t>(tuple.GetHashCode()); }
};
template <class... T>
struct std::tuple_size<Vandrel::VandTuple<T...>> : std::integral_constant<std::size_t, sizeof...(T)> {};
template <std::size_t I, class... T>
struct std::tuple_element<I, Vandrel::VandTuple<T...>> : std::tuple_element<I, std::tuple<T...>> {};
