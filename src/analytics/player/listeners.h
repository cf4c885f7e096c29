#pragma once

#include "foundation/analytic_event.h"

namespace Vandrel::Analytics {

class IEventTagger;

// Carries the game's analytic events to the hub; those that are told once in the life of an installation only once.
class AnalyticsEventListener {
public:
    AnalyticsEventListener(Observable<EventPtr> onEvent, std::shared_ptr<IEventTagger> eventTagger, std::shared_ptr<IEventKeyRepository> eventKeys)
        : _onEvent(std::move(onEvent)), _eventTagger(std::move(eventTagger)), _eventKeysRepository(std::move(eventKeys)) {}
    void Initialize();

private:
    void Tag(const AnalyticEvent& event) const;
    Observable<EventPtr> _onEvent;
    std::shared_ptr<IEventTagger> _eventTagger;
    std::shared_ptr<IEventKeyRepository> _eventKeysRepository;
    Lifetime _life;
};

}  // namespace Vandrel::Analytics
