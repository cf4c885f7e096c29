#pragma once

#include "engine/log.h"
#include "streams/subject.h"

namespace Vandrel::Ads {

// What the advertisements' layer says of itself, for whoever brings a log of their own. The game's log hears of failures in any
// case.
class Logger {
public:
    static void SubscribeToInfoEvents(const Lifetime& life, std::function<void(const std::string&)> handler) { Info().Subscribe(life, handler); }
    static void SubscribeToDebugEvents(const Lifetime& life, std::function<void(const std::string&)> handler) { Debug().Subscribe(life, handler); }
    static void SubscribeToExceptionEvents(const Lifetime& life, std::function<void(const std::exception_ptr&)> handler) {
        Exceptions().Subscribe(life, handler);
    }
    static void LogInfoEvent(const std::string& text) { Info().OnNext(text); }
    static void LogDebugEvent(const std::string& text) { Debug().OnNext(text); }
    static void LogExceptionEvent(const std::exception_ptr& error) { Exceptions().OnNext(error); }

private:
    template <class T, int which>
    static const Subject<T>& Channel() {
        static const Subject<T>& channel = *new Subject<T>;
        return channel;
    }
    static const Subject<std::string>& Info() { return Channel<std::string, 0>(); }
    static const Subject<std::string>& Debug() { return Channel<std::string, 1>(); }
    static const Subject<std::exception_ptr>& Exceptions() { return Channel<std::exception_ptr, 0>(); }
};

}  // namespace Vandrel::Ads
