#pragma once

#include "sdk/service.h"
#include "spare/mediation/ad_tracker.h"
#include "streams/subject.h"

namespace Vandrel::Ads::Gantrel {

// One placement at the mediator.
struct AdConfiguration {
    std::string name, adUnitId;
    AdSpaceType adType = AdSpaceType::BANNER;
    AdSpacePosition position = AdSpacePosition::BOTTOM;
};

// Turns what the mediator reports of one placement into the events of an ad space. A video's outcome is known once it has
// been dismissed: networks may report the reward up to two seconds later.
class AdAdapter {
public:
    AdAdapter(std::shared_ptr<IGantrelAds> ads, AdConfiguration configuration, GantrelAdTracker::EventTracker eventTracker);
    void Load(const AdTrackingPropertiesSupplier& properties);
    bool IsReady() const;
    void Show(const AdTrackingPropertiesSupplier& properties);
    void Hide() const;
    Observable<AdSpaceEvent> OnEvent() const { return _events.AsObservable(); }

private:
    void Hear(const PlacementEvent& event);
    void Dismissed();
    void Finish(bool earned);
    void Emit(AdSpaceEventType type) const { _events.OnNext({type, ""}); }
    std::string Named(const char* what) const;

    std::shared_ptr<IGantrelAds> _ads;
    AdConfiguration _configuration;
    GantrelAdTracker _tracker;
    bool _loading = false;  // banners
    bool _earned = false, _dismissed = false;
    Subject<AdSpaceEvent> _events;
    Disposer _waiting;
    Lifetime _life;
};

class GantrelSimplifiedProvider final : public AdsService {
public:
    using AdConfigurationRepository = std::function<Maybe<AdConfiguration>(const std::string& spaceId)>;
    GantrelSimplifiedProvider(std::shared_ptr<IGantrelAds> ads, InitSettings settings, AdConfigurationRepository repository,
                              GantrelAdTracker::EventTracker eventTracker)
        : _ads(std::move(ads)), _settings(std::move(settings)), _repository(std::move(repository)), _eventTracker(std::move(eventTracker)) {}

    Observable<Unit> Initialize(const AdsConfig& config) override;
    void Load(const std::string& spaceId, const AdTrackingPropertiesSupplier& properties) override;
    void Hide(const std::string& spaceId) override;
    bool IsAvailable(const std::string& spaceId) override;
    Observable<bool> Show(const std::string& spaceId, const AdTrackingPropertiesSupplier& properties) override;
    Observable<AdSpaceEvent> OnEvent(const std::string& spaceId) override;

private:
    std::shared_ptr<AdAdapter> Adapter(const std::string& spaceId);
    std::shared_ptr<IGantrelAds> _ads;
    InitSettings _settings;
    AdConfigurationRepository _repository;
    GantrelAdTracker::EventTracker _eventTracker;
    std::map<std::string, std::shared_ptr<AdAdapter>> _adByPlacementIds;
};

}  // namespace Vandrel::Ads::Gantrel
