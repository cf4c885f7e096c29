#pragma once

#include "engine/asset.h"
#include "foundation/event_parameters.h"
#include "hub/event_tagger.h"

namespace Vandrel::Analytics {

// For hosts that want no reports: it joins no hub, so it hears nothing.
class NullTagger final : public ITagEvent {
public:
    std::string Id() override { return _id; }
    void SetId(const std::string& id) { _id = id; }
    void AddEventProvider(EventTagger&) {}
    void TagEvent(const std::string&, const Properties&) override {}

private:
    std::string _id = "NullTagger";
};

// For a service whose keys differ by system and by build.
class VandrelBrazeSettings final : public Asset {
public:
    std::string AndroidProductionKey = Field("AndroidProductionKey", &AndroidProductionKey, "");
    std::string AndroidDevelopmentKey = Field("AndroidDevelopmentKey", &AndroidDevelopmentKey, "");
    std::string iOSProductionKey = Field("iOSProductionKey", &iOSProductionKey, "");
    std::string iOSDevelopmentKey = Field("iOSDevelopmentKey", &iOSDevelopmentKey, "");
};

// The text of assets/Data/analytics-config.yml; throws where there is none.
struct LoadAnalyticsConfig {
    static std::string Execute();
};

namespace Events {
// What an event must carry to be of use.
struct AnalyticEvent {
    std::string Key;
    std::vector<std::string> RequiredProperties;
    static AnalyticEvent With(std::string key, std::vector<std::string> requiredProperties) {
        return {std::move(key), std::move(requiredProperties)};
    }
    bool HasRequieredProperties(const EventParameters& parameters) const;
};
}  // namespace Events

}  // namespace Vandrel::Analytics
