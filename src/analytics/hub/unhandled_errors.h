#pragma once

#include "engine/asset.h"
#include "streams/lifetime.h"

namespace Vandrel::Analytics {

class IEventTagger;

// What that event and its properties are called: assets/EventTagger/EventTaggerSettings.asset, or these if there is none.
class EventTaggerSettings final : public Asset {
public:
    std::string tecUnhandledErrorEventKey = Field("tecUnhandledErrorEventKey", &tecUnhandledErrorEventKey, "tec_unhandled_error");
    std::string stacktracePropertyKey = Field("stacktracePropertyKey", &stacktracePropertyKey, "stacktrace");
    std::string errorTypePropertyKey = Field("errorTypePropertyKey", &errorTypePropertyKey, "error_type");
};

// From now on whatever is logged as an error is an event, too. Off unless the setting "TagUnhandledErrors" is on.
Subscription TagUnhandledErrors(std::shared_ptr<IEventTagger> eventTagger);

}  // namespace Vandrel::Analytics
