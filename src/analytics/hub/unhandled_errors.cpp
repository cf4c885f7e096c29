#include "hub/unhandled_errors.h"

#include "analytics/event_tagger.h"
#include "hub/each.h"

namespace Vandrel::Analytics {

void TagUnhandledErrors(std::shared_ptr<IEventTagger> eventTagger) {
    ListenToLog([tagger = std::move(eventTagger)](Severity severity, const std::string& text) {
        if (severity != Severity::Error || text.starts_with(ServiceFailed)) return;  // that one would never end
        const std::size_t line = text.find('\n');
        Properties properties{{"error_type", text.substr(0, line)}};
        if (line != std::string::npos) properties.Add("stacktrace", text.substr(line + 1));
        tagger->TagEvent(EventCategory::Technical, "unhandled_error", properties);
    });
}

}  // namespace Vandrel::Analytics
