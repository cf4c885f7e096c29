#pragma once

#include <optional>
#include <stdexcept>
#include <type_traits>
#include <utility>

namespace Vandrel {

// Raised by whoever takes the value of an empty Maybe.
class AbsentError : public std::logic_error {
public:
    using std::logic_error::logic_error;
};

[[noreturn]] void ThrowAbsent();

struct NothingType {};
inline constexpr NothingType Nothing{};

// Either empty or one value:  Maybe<int> x = 5;  Maybe<int> y = Nothing;
template <class T>
class Maybe {
public:
    Maybe() noexcept = default;
    Maybe(NothingType) noexcept {}
    Maybe(const T& value) : _value(value) {}
    Maybe(T&& value) : _value(std::move(value)) {}
    template <class U>
    requires(!std::is_same_v<std::remove_cvref_t<U>, Maybe> && !std::is_same_v<std::remove_cvref_t<U>, T> &&
             !std::is_same_v<std::remove_cvref_t<U>, NothingType> && std::is_convertible_v<U, T>) Maybe(U&& value)
        : _value(std::in_place, std::forward<U>(value)) {}

    bool HasValue() const { return _value.has_value(); }
    explicit operator bool() const { return _value.has_value(); }
    const T& Value() const {
        if (!_value) ThrowAbsent();
        return *_value;
    }
    T& Value() {
        if (!_value) ThrowAbsent();
        return *_value;
    }
    const T& operator*() const { return Value(); }
    T& operator*() { return Value(); }
    const T* operator->() const { return &Value(); }
    T* operator->() { return &Value(); }

    T ValueOr(T other) const { return _value ? *_value : std::move(other); }
    template <class F>
    auto Select(F f) const {
        using R = Maybe<std::remove_cvref_t<decltype(f(std::declval<const T&>()))>>;
        return _value ? R(f(*_value)) : R();
    }
    // f returns a Maybe itself.
    template <class F>
    auto SelectMany(F f) const {
        using R = std::remove_cvref_t<decltype(f(std::declval<const T&>()))>;
        return _value ? f(*_value) : R();
    }
    template <class F>
    Maybe Where(F keeps) const {
        return _value && keeps(*_value) ? *this : Maybe();
    }
    template <class F>
    const Maybe& Do(F f) const {
        if (_value) f(*_value);
        return *this;
    }

    void Clear() noexcept { _value.reset(); }

    friend bool operator==(const Maybe& a, const Maybe& b) { return a._value == b._value; }
    friend bool operator==(const Maybe& a, NothingType) { return !a._value; }
    friend bool operator==(const Maybe& a, const T& b) { return a._value && *a._value == b; }

private:
    std::optional<T> _value;
};

}  // namespace Vandrel
