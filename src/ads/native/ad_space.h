#pragma once

#include "sdk/config.h"
#include "streams/subject.h"

namespace Vandrel::Ads {

// One place for advertisements, in the hands of whatever shows them on this platform.
class AdSpace {
public:
    virtual ~AdSpace() = default;
    virtual Observable<AdSpaceEvent> OnEvent() = 0;
    virtual AdSpaceType GetType() = 0;
    virtual void Load(const AdTrackingPropertiesSupplier& properties) = 0;
    // After a full-screen one exactly one of FailedShow, Canceled and Completed follows, never inside this call.
    virtual void Show(const AdTrackingPropertiesSupplier& properties) = 0;
    virtual void Hide() = 0;
    virtual bool IsAvailable() = 0;
};

// What a platform brings. A further one (a library of an ad network, say) is another of these.
class AdSpaceProvider {
public:
    virtual ~AdSpaceProvider() = default;
    // Once it's ready: the switches that are on for this player, then the end.
    virtual Observable<std::vector<std::string>> Initialize(const AdsConfig& config) = 0;
    virtual std::shared_ptr<AdSpace> Provide(const AdSpaceConfig& config) = 0;
};

// The events of one space. A platform may report them by name; names that aren't known are logged and dropped.
class AdSpaceEventEmitter {
public:
    void OnEvent(const AdSpaceEvent& event) const { _channel.OnNext(event); }
    void OnEvent(const std::string& eventName, const std::string& space) const;
    Observable<AdSpaceEvent> Events() const { return _channel.AsObservable(); }

private:
    Subject<AdSpaceEvent> _channel;
};

}  // namespace Vandrel::Ads
