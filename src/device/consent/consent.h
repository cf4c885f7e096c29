#pragma once

#include "device/ad_consent.h"
#include "streams/subject.h"

namespace Vandrel {
class ILocalPlayerPrefs;
namespace Analytics {
class IEventTagger;
}
}  // namespace Vandrel

// Whether advertisements may learn from the player.
namespace Vandrel::Device::Consent {

enum class ConsentStatus { Unknown, NotRequired, Required, Obtained, PreviouslyObtained, JustObtained };

// Why there is no answer.
class ConsentError : public std::runtime_error {
public:
    ConsentError(int errorCode, const std::string& errorMessage) : std::runtime_error(errorMessage), ErrorCode(errorCode) {}
    const int ErrorCode;
};

// Asks on this device once, and keeps the answer for whoever shows advertisements.
class ConsentPlatform final : public IAdConsent {
public:
    // Where nobody has to be asked, everything is allowed but what somebody has declined.
    ConsentPlatform(std::shared_ptr<ILocalPlayerPrefs> device, std::function<bool()> asks) : _device(std::move(device)), _asks(std::move(asks)) {}
    AdPermissions Allowed() const override;
    ConsentStatus Status() const;
    bool CanRequestAds() const { return Status() != ConsentStatus::Required; }  // whatever the answer was
    Observable<Unit> ShowFormIfRequired();                                      // once it has gone, or at once
    void Reset();

    // For the form, which opens when nothing else is going on.
    Maybe<TimeSpan> WaitingSince() const { return _waitingSince; }
    void Keep(const AdPermissions& answer);
    void FormGone();

private:
    std::shared_ptr<ILocalPlayerPrefs> _device;
    std::function<bool()> _asks;
    Maybe<TimeSpan> _waitingSince;
    Subject<Unit> _gone;
};

// Reports each request and what it led to.
class CMPUserConsentAdapter {
public:
    CMPUserConsentAdapter(std::shared_ptr<Analytics::IEventTagger> metrics, std::shared_ptr<ConsentPlatform> platform)
        : _metrics(std::move(metrics)), _platform(std::move(platform)) {}
    Observable<ConsentStatus> Request();  // ends in a ConsentError when nobody has answered
    Observable<ConsentStatus> Reset();    // asks anew

private:
    std::shared_ptr<Analytics::IEventTagger> _metrics;
    std::shared_ptr<ConsentPlatform> _platform;
};

}  // namespace Vandrel::Device::Consent
