#include "ads/ads_provider.h"

namespace Vandrel::Ads {

const char* NameOf(AdSpaceEventType type) {
    constexpr std::array Names = {"Requested",  "Prebid",        "Loaded",    "FailedLoad", "StatusNotReady", "StatusReady",
                                  "Show",       "FailedShow",    "Click",     "Canceled",   "Closed",         "Completed",
                                  "Impression", "IntentionShow", "Relocated", "NotReady",   "Hidden",         "NetworkImpression"};
    return Names.at(static_cast<std::size_t>(type));
}

}  // namespace Vandrel::Ads
