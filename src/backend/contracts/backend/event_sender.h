#pragma once

#include "streams/broker.h"

namespace Vandrel {

// Messages within the program, by their exact type. Apart from the stream of events.
class IEventSender {
public:
    virtual ~IEventSender() = default;
    template <class T>
    void Send(const T& event) {
        Bus().Publish(event);
    }
    template <class T>
    Observable<T> On() {
        return Bus().template Receive<T>();
    }

protected:
    virtual const MessageBroker& Bus() const = 0;
};

class ApplicationEventSender final : public IEventSender {
protected:
    const MessageBroker& Bus() const override { return _bus; }

private:
    MessageBroker _bus;
};

}  // namespace Vandrel
