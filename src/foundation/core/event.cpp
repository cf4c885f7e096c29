#include "foundation/event.h"

#include "foundation/provider.h"
#include "streams/subject.h"

namespace Vandrel {
namespace {

std::shared_ptr<Subject<EventPtr>> Events() {
    return Provider::GetOrInstanciate<Subject<EventPtr>>([] { return std::make_shared<Subject<EventPtr>>(); });
}

}  // namespace

Observable<EventPtr> EventsProvider::EventObservable() { return Events()->AsObservable(); }

// Who puts another NotifyEvent into the store, or none, changes how events are published, not who hears them.
std::shared_ptr<NotifyEvent> EventsProvider::NotifyEvent() {
    return Provider::GetOrInstanciate<Vandrel::NotifyEvent>(
        [] { return std::make_shared<Vandrel::NotifyEvent>([events = Events()](const EventPtr& event) { events->OnNext(event); }); });
}

}  // namespace Vandrel
