#include "foundation/event.h"

#include "foundation/event_parameters.h"
#include "foundation/provider.h"
#include "streams/subject.h"

namespace Vandrel {
namespace {

std::shared_ptr<Subject<EventPtr>> Events() {
    return Provider::GetOrInstanciate<Subject<EventPtr>>([] { return std::make_shared<Subject<EventPtr>>(); });
}

const std::shared_ptr<const EventParameters>& NoParameters() {
    static const auto none = std::make_shared<const EventParameters>();
    return none;
}

}  // namespace

Event::Event(std::string eventId) : _parameters(NoParameters()), EventId(std::move(eventId)), Parameters(*_parameters) {}
Event::Event(std::string eventId, EventParameters parameters)
    : _parameters(std::make_shared<const EventParameters>(std::move(parameters))), EventId(std::move(eventId)), Parameters(*_parameters) {}

Observable<EventPtr> EventsProvider::EventObservable() { return Events()->AsObservable(); }

// Who puts another NotifyEvent into the store, or none, changes how events are published, not who hears them.
std::shared_ptr<NotifyEvent> EventsProvider::NotifyEvent() {
    return Provider::GetOrInstanciate<Vandrel::NotifyEvent>(
        [] { return std::make_shared<Vandrel::NotifyEvent>([events = Events()](const EventPtr& event) { events->OnNext(event); }); });
}

}  // namespace Vandrel
