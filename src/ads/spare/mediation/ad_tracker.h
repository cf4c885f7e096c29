#pragma once

#include "spare/mediation/gantrel.h"

namespace Vandrel::Ads::Gantrel {

// Tells analytics what happens to one placement. What is rare and matters goes always, all else every hundredth time.
class GantrelAdTracker {
public:
    using EventTracker = std::function<void(const std::string& name, const EventParameters& properties)>;
    GantrelAdTracker(std::string placementId, EventTracker eventTracker)
        : _placementId(std::move(placementId)), _eventTracker(std::move(eventTracker)) {}

    void SetAppProperties(const AdTrackingPropertiesSupplier& supplier);  // none: they stay
    void TrackEvent(const std::string& name) { TrackEvent(name, _loadResult); }
    void TrackEvent(const std::string& name, EventParameters properties);
    void TrackLoad(const std::string& name, const LoadResult& result);
    void TrackBannerRequest();
    void TrackImpression(const std::string& name, const std::string& subNetworkName);
    void TrackFailedToShow(const std::string& name, const ShowError& error);
    void TrackFailedToLoad(const std::string& name, const LoadError& error, const LoadResult& result);

private:
    std::string _placementId;
    EventTracker _eventTracker;
    int _lifecycleCounter = 0, _impressionNumber = 0, _placementImpressionNumber = 0;
    EventParameters _loadResult, _appProperties;
    std::map<std::string, int> _eventsCounter;
};

EventParameters ParseLoadResult(const LoadResult& result);
EventParameters ParsePrebiddingResults(const PrebiddingResults& results);
std::string GetLoadErrorString(const LoadError& error);
std::string GetShowErrorString(const ShowError& error);
std::string ToMediationError(const InstanceError& error);
std::string ToNetworkError(const std::string& instance, const InstanceError& error);

}  // namespace Vandrel::Ads::Gantrel
