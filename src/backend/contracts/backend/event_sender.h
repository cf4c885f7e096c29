#pragma once

#include "foundation/type_key.h"
#include "streams/broker.h"

namespace Vandrel {

// Told of each message before anybody else is.
class IEventSenderLogger {
public:
    virtual ~IEventSenderLogger() = default;
    virtual void Log(const std::string& event) = 0;  // the name of its class
};

// Messages within the program, by their type. Apart from the stream of events. Who listens for a class also hears of
// those that say `using Base = ThatClass;`.
class IEventSender {
public:
    virtual ~IEventSender() = default;
    template <class T>
    void Send(const T& event) {
        if (IEventSenderLogger* const logger = Logger()) logger->Log(TypeKey::Of<T>().SimpleName());
        Publish(event);
    }
    template <class T>
    Observable<T> On() {
        return Bus().template Receive<T>();
    }

protected:
    virtual const MessageBroker& Bus() const = 0;
    virtual IEventSenderLogger* Logger() const { return nullptr; }

private:
    template <class T>
    void Publish(const T& event) {
        Bus().Publish(event);
        if constexpr (requires { typename T::Base; }) Publish<typename T::Base>(event);
    }
};

class ApplicationEventSender final : public IEventSender {
public:
    explicit ApplicationEventSender(std::shared_ptr<IEventSenderLogger> logger = nullptr) : _logger(std::move(logger)) {}

protected:
    const MessageBroker& Bus() const override { return _bus; }
    IEventSenderLogger* Logger() const override { return _logger.get(); }

private:
    std::shared_ptr<IEventSenderLogger> _logger;
    MessageBroker _bus;
};

}  // namespace Vandrel
