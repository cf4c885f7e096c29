#include "consent/consent.h"

#include "analytics/event_tagger.h"
#include "backend/player_prefs.h"
#include "engine/log.h"
#include "streams/scheduler.h"

namespace Vandrel::Device::Consent {
namespace {

constexpr const char* Key = "Consent";

std::string NameOf(ConsentStatus status) {
    constexpr const char* names[] = {"Unknown", "NotRequired", "Required", "Obtained", "PreviouslyObtained", "JustObtained"};
    return names[int(status)];
}

ConsentStatus Combined(ConsentStatus before, ConsentStatus after) {
    if (after != ConsentStatus::Obtained) return after;
    return before == ConsentStatus::Obtained ? ConsentStatus::PreviouslyObtained : ConsentStatus::JustObtained;
}

void Info(const std::string& what) { Log(Severity::Info, "GDPR User Consent: " + what); }

}  // namespace

ConsentStatus ConsentPlatform::Status() const {
    if (_device->HasKey(Key)) return ConsentStatus::Obtained;
    return _asks() ? ConsentStatus::Required : ConsentStatus::NotRequired;
}

AdPermissions ConsentPlatform::Allowed() const try {
    const ConsentStatus status = Status();
    if (status == ConsentStatus::Obtained) return FromJson<AdPermissions>(_device->GetString(Key, ""));
    const bool all = status == ConsentStatus::NotRequired;
    return {all, all};
} catch (const std::exception&) {
    return {};  // damaged
}

Observable<Unit> ConsentPlatform::ShowFormIfRequired() {
    return Observable<Unit>::Defer([this] {
        if (Status() != ConsentStatus::Required) return Observable<Unit>::Return(Unit());
        _waitingSince = Clock::Now();
        return _gone.AsObservable().Take(1);
    });
}

void ConsentPlatform::Reset() { _device->Delete(Key); }
void ConsentPlatform::Keep(const AdPermissions& answer) { _device->ForceSet(Key, ToJson(answer).ToText()); }

void ConsentPlatform::FormGone() {
    _waitingSince = {};
    _gone.OnNext();
}

Observable<ConsentStatus> CMPUserConsentAdapter::Request() {
    return Observable<ConsentStatus>::Defer([metrics = _metrics, platform = _platform] {
        metrics->TagEvent("cmp_consent_popup_show");
        Info("Starting");
        const ConsentStatus before = platform->Status();
        return platform->ShowFormIfRequired()
            .SelectMany([=] {
                Info("Consent information gathered");
                if (!platform->CanRequestAds()) return Observable<ConsentStatus>::Throw(ConsentError(-1, "Unknown error"));
                const ConsentStatus status = Combined(before, platform->Status());
                metrics->TagEvent("cmp_consent_answer", {{"consent_status", NameOf(status)}});
                metrics->SetUserProperty("cmp_answered", NameOf(status));
                return Observable<ConsentStatus>::Return(status);
            })
            .DoOnError([metrics](const std::exception& error) {
                const auto* wrong = dynamic_cast<const ConsentError*>(&error);
                if (!wrong) return;
                const std::string code = std::to_string(wrong->ErrorCode);
                metrics->TagEvent("cmp_consent_error", {{"errorCode", code}, {"errorMessage", std::string(error.what())}});
                metrics->SetUserProperty("cmp_answered", code);
            });
    });
}

Observable<ConsentStatus> CMPUserConsentAdapter::Reset() {
    return Observable<ConsentStatus>::Defer([this] {
        _metrics->TagEvent("cmp_reset_consent_from_settings");
        _platform->Reset();
        return Request();
    });
}

}  // namespace Vandrel::Device::Consent
