#pragma once

namespace Vandrel {

class LifetimeState;

// Raised by whoever uses a handle to a scene object that was destroyed.
class GoneError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// The mark that outlives a scene object or component and tells its handles whether it is still there.
class Pulse {
public:
    bool beating = true;
    int holders = 0;
    std::shared_ptr<LifetimeState> life;  // what subscriptions hang on; made when there is the first
};
// The life behind a mark; one that has ended if the object is gone.
std::shared_ptr<LifetimeState> LifeOf(Pulse* pulse);
void Forget(Pulse* pulse);  // once nobody holds it

// What can be held by a checked handle. Main thread only.
class Handled {
public:
    Handled() : _pulse(new Pulse) { ++_pulse->holders; }
    Handled(const Handled&) = delete;
    Handled& operator=(const Handled&) = delete;
    virtual ~Handled() {
        _pulse->beating = false;
        if (--_pulse->holders == 0) Forget(_pulse);
    }
    Pulse* PulseMark() const { return _pulse; }
    // From now on every handle reads as absent, though the memory goes only at the end of the frame.
    void StopPulse() { _pulse->beating = false; }

private:
    Pulse* _pulse;
};

// A checked handle: absent once the object is destroyed, and then throws when used. T may be an interface that a
// component implements.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* item, Pulse* pulse) : _item(item), _pulse(item ? pulse : nullptr) { Hold(); }
    template <class U = T>
    requires std::is_base_of_v<Handled, U>
    explicit Ref(U* item) : Ref(item, item ? item->PulseMark() : nullptr) {}
    Ref(const Ref& o) : _item(o._item), _pulse(o._pulse) { Hold(); }
    Ref(Ref&& o) noexcept : _item(std::exchange(o._item, nullptr)), _pulse(std::exchange(o._pulse, nullptr)) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& o) : _item(o.Peek()), _pulse(o.PulseMark()) { Hold(); }
    Ref& operator=(Ref o) noexcept {
        std::swap(_item, o._item);
        std::swap(_pulse, o._pulse);
        return *this;
    }
    ~Ref() {
        if (_pulse && --_pulse->holders == 0) Forget(_pulse);
    }

    bool Present() const { return _pulse && _pulse->beating; }
    explicit operator bool() const { return Present(); }
    T* operator->() const { return &Use(); }
    T& operator*() const { return Use(); }
    // The same object, seen as another of its types; absent if it isn't one.
    template <class U>
    Ref<U> As() const {
        return Present() ? Ref<U>(dynamic_cast<U*>(_item), _pulse) : Ref<U>();
    }
    template <class U>
    bool operator==(const Ref<U>& o) const {
        return Present() == o.Present() && (!Present() || _pulse == o.PulseMark());
    }

    // For the engine: the address even of what is gone; never use it without asking Present().
    T* Peek() const { return _item; }
    Pulse* PulseMark() const { return _pulse; }

private:
    void Hold() {
        if (_pulse) ++_pulse->holders;
    }
    T& Use() const {
        if (!Present()) ThrowGone(typeid(T).name());
        return *_item;
    }
    [[noreturn]] static void ThrowGone(const char* type) { throw GoneError(std::string("used after it was destroyed, or never set: ") + type); }

    T* _item = nullptr;
    Pulse* _pulse = nullptr;
};

// Components and objects own subscriptions, also through their handles:  stream.Subscribe(_view, ...)
// They end when it is destroyed, after OnDestroyed.
inline std::shared_ptr<LifetimeState> OwnerOf(const Handled& item) { return LifeOf(item.PulseMark()); }
template <class T>
std::shared_ptr<LifetimeState> OwnerOf(const Ref<T>& item) {
    return LifeOf(item.PulseMark());
}

}  // namespace Vandrel
