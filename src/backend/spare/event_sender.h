#pragma once

#include "streams/subject.h"

namespace Vandrel {

// What ApplicationEventSender carries derives from this.
struct SentEvent {
    virtual ~SentEvent() = default;
};

class IEventSenderLogger {
public:
    virtual ~IEventSenderLogger() = default;
    virtual void Log(const SentEvent& event) = 0;  // before any listener hears it
};

// Messages by their class, where a listener of a class hears those derived from it, too. The game's own parts tell one another
// plain structs through the MessageBroker.
class ApplicationEventSender {
public:
    explicit ApplicationEventSender(std::shared_ptr<IEventSenderLogger> logger = nullptr) : _logger(std::move(logger)) {}
    template <class T>
    void Send(T event) {
        const auto sent = std::make_shared<const T>(std::move(event));
        if (_logger) _logger->Log(*sent);
        _bus.OnNext(sent);
    }
    template <class T>
    Observable<std::shared_ptr<const T>> On() const {
        return _bus.AsObservable()
            .Select([](const std::shared_ptr<const SentEvent>& event) { return std::dynamic_pointer_cast<const T>(event); })
            .Where([](const std::shared_ptr<const T>& event) { return event != nullptr; });
    }

private:
    std::shared_ptr<IEventSenderLogger> _logger;
    Subject<std::shared_ptr<const SentEvent>> _bus;
};

}  // namespace Vandrel
