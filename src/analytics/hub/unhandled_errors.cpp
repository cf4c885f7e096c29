#include "hub/unhandled_errors.h"

#include "analytics/event_tagger.h"
#include "engine/resources.h"
#include "hub/each.h"

namespace Vandrel::Analytics {

Subscription TagUnhandledErrors(std::shared_ptr<IEventTagger> eventTagger) {
    constexpr const char* Settings = "EventTagger/EventTaggerSettings";
    const auto names =
        Resources::Text(std::string(Settings) + ".asset") ? Resources::Load<EventTaggerSettings>(Settings) : std::make_shared<EventTaggerSettings>();
    return LogLines().Subscribe(ForTheProcess, [tagger = std::move(eventTagger), names](const LogLine& logged) {
        const std::string& text = logged.Text;
        if (logged.Severity != Severity::Error || text.starts_with(ServiceFailed)) return;  // that one would never end
        const std::size_t line = text.find('\n');
        Properties properties{{names->errorTypePropertyKey, text.substr(0, line)}};
        if (line != std::string::npos) properties.Add(names->stacktracePropertyKey, text.substr(line + 1));
        tagger->TagEvent(names->tecUnhandledErrorEventKey, properties);
    });
}

}  // namespace Vandrel::Analytics
