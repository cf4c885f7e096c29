#pragma once

#include "shell/event_bus.h"

namespace Vandrel::Shell {

class MessageBrokerQlvEventBus final : public IQlvEventBus {
public:
    explicit MessageBrokerQlvEventBus(const MessageBroker& messageBroker) : _messageBroker(messageBroker) {}

protected:
    MessageBroker& Broker() override { return _messageBroker; }

private:
    MessageBroker _messageBroker;
};

}  // namespace Vandrel::Shell
