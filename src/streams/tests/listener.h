#pragma once

#include <sstream>

#include "streams/observable.h"
#include "streams/scheduler.h"

namespace Vandrel {

// Collects what the streams log, and has a loop whose clock is moved by hand.
class Fixture {
public:
    Fixture() {
        lines.clear();
        SetStreamLog([](const std::string& text) { lines.push_back(text); });
    }
    ~Fixture() { SetStreamLog(nullptr); }
    static inline std::vector<std::string> lines;
    MainLoop loop;
};

template <class T>
std::string Text(const T& item) {
    std::ostringstream text;
    if constexpr (requires { item.first; }) {
        text << Text(item.first) << "-" << Text(item.second);
    } else if constexpr (std::is_same_v<T, std::vector<int>>) {
        text << "list";
        for (const int one : item) text << "," << one;
    } else if constexpr (std::is_same_v<T, Unit>) {
        text << "u";
    } else if constexpr (std::is_same_v<T, TimeSpan>) {
        text << item.TotalMilliseconds() << "ms";
    } else {
        text << item;
    }
    return text.str();
}

// What a stream does, as text: its items, then "." for its end or "!" and its error. Items that come once the clock
// moves are preceded by "@milliseconds:".
template <class T>
class Heard {
public:
    explicit Heard(const Observable<T>& stream) {
        _running = stream.Subscribe(
            _life, [this](const T& item) { Add(Text(item)); }, [this](const std::exception& e) { Add(std::string("!") + e.what()); },
            [this] { Add("."); });
    }
    const std::string& Now() const { return _text; }
    const Subscription& Running() const { return _running; }

private:
    void Add(const std::string& what) {
        if (!_text.empty()) _text += " ";
        if (const auto now = Clock::Now(); now > _last) {
            _text += "@" + Text(now.TotalMilliseconds()) + ":";
            _last = now;
        }
        _text += what;
    }
    std::string _text;
    TimeSpan _last = Clock::Now();
    Subscription _running;
    Lifetime _life;
};

}  // namespace Vandrel
