#pragma once

#include "native/ad_space.h"
#include "views/ad_views.h"

namespace Vandrel::Ads {

using AdTrackers = std::vector<std::shared_ptr<AdTracker>>;  // some may be absent

// The game's own advertisements: little scenes with something worth knowing, so that videos pay without any network.
class UnityAdSpaceProvider final : public AdSpaceProvider {
public:
    Observable<std::vector<std::string>> Initialize(const AdsConfig& config) override;
    std::shared_ptr<AdSpace> Provide(const AdSpaceConfig& config) override;

private:
    AdTrackers _adTrackers;
    AdTagsSupplier _tags;
};

class UnityEmbeddedSpace final : public AdSpace {
public:
    UnityEmbeddedSpace(AdSpacePosition position, const AdTrackers& trackers);
    Observable<AdSpaceEvent> OnEvent() override { return _eventEmitter.Events(); }
    AdSpaceType GetType() override { return AdSpaceType::BANNER; }
    void Load(const AdTrackingPropertiesSupplier& properties) override;
    void Show(const AdTrackingPropertiesSupplier& properties) override;
    void Hide() override;
    bool IsAvailable() override { return _isAvailable; }

private:
    AdSpacePosition _adSpacePosition;
    bool _isAvailable = false;
    bool _isVisible = false;  // a show waits for the advertisement
    Ref<UnityEmbeddedScreenView> _view;
    AdSpaceEventEmitter _eventEmitter;
    Lifetime _life;
};

// Once one has loaded there is always another, so that a second video can follow the first at once.
class UnityFullScreenSpace final : public AdSpace {
public:
    UnityFullScreenSpace(AdSpaceConfig config, const AdTrackers& trackers, AdTagsSupplier tags);
    Observable<AdSpaceEvent> OnEvent() override { return _eventEmitter.Events(); }
    AdSpaceType GetType() override { return _config.type; }
    void Load(const AdTrackingPropertiesSupplier& properties) override;
    void Show(const AdTrackingPropertiesSupplier& properties) override;
    void Hide() override {}
    bool IsAvailable() override { return _isAvailable && !_view; }

private:
    AdSpaceConfig _config;
    AdTagsSupplier _tags;
    bool _isAvailable = false;
    Ref<UnityFullScreenView> _view;
    AdSpaceEventEmitter _eventEmitter;
    Lifetime _life;
};

}  // namespace Vandrel::Ads
