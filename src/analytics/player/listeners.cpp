#include "player/listeners.h"

#include "analytics/event_tagger.h"
#include "users/facebook.h"
#include "users/facebook_events.h"

namespace Vandrel::Analytics {

void AnalyticsEventListener::Initialize() {
    _onEvent.OfType<const AnalyticEvent>().Subscribe(_life, [this](const std::shared_ptr<const AnalyticEvent>& event) { Tag(*event); });
    _onEvent.OfType<const Users::FacebookSdkLoggedInEvent>().Subscribe(_life, [this] { _eventTagger->TagEvent("cnv_fb_sdk_login"); });
    _onEvent.OfType<const Users::FacebookSdkLoggedOutEvent>().Subscribe(_life, [this] { _eventTagger->TagEvent("cnv_fb_sdk_logout"); });
}

void AnalyticsEventListener::Tag(const AnalyticEvent& event) const {
    const std::string key = event.EventKey();
    if (_eventKeysRepository->ContainsEventKey(key)) return;
    _eventTagger->TagEvent(key, ToProperties(event.Parameters));
    if (event.TagOnlyOnce()) _eventKeysRepository->Put(key);
}

}  // namespace Vandrel::Analytics
