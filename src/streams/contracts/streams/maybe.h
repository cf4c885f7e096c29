#pragma once

#include <new>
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
    Maybe() noexcept {}
    Maybe(NothingType) noexcept {}
    Maybe(const T& value) { Place(value); }
    Maybe(T&& value) { Place(std::move(value)); }
    template <class U>
    requires(!std::is_same_v<std::remove_cvref_t<U>, Maybe> && !std::is_same_v<std::remove_cvref_t<U>, T> &&
             !std::is_same_v<std::remove_cvref_t<U>, NothingType> && std::is_convertible_v<U, T>) Maybe(U&& value) {
        Place(std::forward<U>(value));
    }
    Maybe(const Maybe& o) {
        if (o._has) Place(o._value);
    }
    Maybe(Maybe&& o) noexcept {
        if (o._has) Place(std::move(o._value));
    }
    Maybe& operator=(const Maybe& o) {
        if (this != &o) {
            Maybe copy(o);
            *this = std::move(copy);
        }
        return *this;
    }
    Maybe& operator=(Maybe&& o) noexcept {
        if (this == &o) return *this;
        Clear();
        if (o._has) Place(std::move(o._value));
        return *this;
    }
    ~Maybe() { Clear(); }

    bool HasValue() const { return _has; }
    explicit operator bool() const { return _has; }
    const T& Value() const {
        if (!_has) ThrowAbsent();
        return _value;
    }
    T& Value() {
        if (!_has) ThrowAbsent();
        return _value;
    }
    const T& operator*() const { return Value(); }
    T& operator*() { return Value(); }
    const T* operator->() const { return &Value(); }
    T* operator->() { return &Value(); }

    T ValueOr(T other) const { return _has ? _value : std::move(other); }
    template <class F>
    auto Select(F f) const {
        using R = Maybe<std::remove_cvref_t<decltype(f(std::declval<const T&>()))>>;
        return _has ? R(f(_value)) : R();
    }
    // f returns a Maybe itself.
    template <class F>
    auto SelectMany(F f) const {
        using R = std::remove_cvref_t<decltype(f(std::declval<const T&>()))>;
        return _has ? f(_value) : R();
    }
    template <class F>
    Maybe Where(F keeps) const {
        return _has && keeps(_value) ? *this : Maybe();
    }
    template <class F>
    const Maybe& Do(F f) const {
        if (_has) f(_value);
        return *this;
    }

    void Clear() noexcept {
        if (!_has) return;
        _has = false;
        _value.~T();
    }

    friend bool operator==(const Maybe& a, const Maybe& b) { return a._has == b._has && (!a._has || a._value == b._value); }
    friend bool operator==(const Maybe& a, NothingType) { return !a._has; }
    friend bool operator==(const Maybe& a, const T& b) { return a._has && a._value == b; }

private:
    template <class U>
    void Place(U&& value) {
        ::new (const_cast<void*>(static_cast<const volatile void*>(&_value))) T(std::forward<U>(value));
        _has = true;
    }

    union {
        T _value;
    };
    bool _has = false;
};

}  // namespace Vandrel
