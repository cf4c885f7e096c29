#pragma once

namespace Vandrel::Analytics {

class IEventTagger;

// From now on whatever is logged as an error is an event, too. Off unless the setting "TagUnhandledErrors" is on.
void TagUnhandledErrors(std::shared_ptr<IEventTagger> eventTagger);

}  // namespace Vandrel::Analytics
