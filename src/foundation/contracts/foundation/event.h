#pragma once

#include "streams/observable.h"

namespace Vandrel {

class EventParameters;  // foundation/event_parameters.h, for those who give some or read them

// Something that happened in the game, told to whoever listens. Features derive their own.
class Event {
public:
    explicit Event(std::string eventId = {});
    Event(std::string eventId, EventParameters parameters);
    virtual ~Event() = default;

private:
    const std::shared_ptr<const EventParameters> _parameters;  // all events without any share one

public:
    const std::string EventId;
    const EventParameters& Parameters;
};
using EventPtr = std::shared_ptr<const Event>;

enum class EventType { ANALYTIC, ACHIEVEMENT, INFORMATIONAL };

class INotifyEvent {
public:
    virtual ~INotifyEvent() = default;
    // Every listener has heard it when this returns; one that fails is logged and costs nobody else the event.
    virtual void Execute(const EventPtr& event) = 0;
};

class NotifyEvent final : public INotifyEvent {
public:
    explicit NotifyEvent(std::function<void(const EventPtr&)> publish) : _publish(std::move(publish)) {}
    void Execute(const EventPtr& event) override { _publish(event); }

private:
    std::function<void(const EventPtr&)> _publish;
};

class NotifyEventAdapter final : public INotifyEvent {
public:
    explicit NotifyEventAdapter(std::shared_ptr<NotifyEvent> implementation) : _implementation(std::move(implementation)) {}
    void Execute(const EventPtr& event) override { _implementation->Execute(event); }

private:
    std::shared_ptr<NotifyEvent> _implementation;
};

// The one stream of events of the whole program. What was published before somebody subscribed isn't repeated.
//
//   EventsProvider::NotifyEvent()->Execute(std::make_shared<LevelWon>(7));
//   EventsProvider::On<LevelWon>().Subscribe(_life, [this](const std::shared_ptr<const LevelWon>& won) { ... });
class EventsProvider {
public:
    static Observable<EventPtr> EventObservable();
    // Events of that class or derived from it.
    template <class E>
    static Observable<std::shared_ptr<const E>> On() {
        return EventObservable().template OfType<const E>();
    }
    static std::shared_ptr<Vandrel::NotifyEvent> NotifyEvent();
};

}  // namespace Vandrel
