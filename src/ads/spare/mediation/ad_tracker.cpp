#include "spare/mediation/ad_tracker.h"

namespace Vandrel::Ads::Gantrel {
namespace {

constexpr std::array AlwaysTracked = {"interstitial_impression", "rewarded_impression",       "interstitial_not_ready",
                                      "rewarded_not_ready",      "interstitial_fail_to_show", "rewarded_fail_to_show"};

int GetTrackValue(const std::string& name) { return std::find(AlwaysTracked.begin(), AlwaysTracked.end(), name) != AlwaysTracked.end() ? 1 : 100; }

std::string BuildNetworkErrorString(const Maybe<int>& code, const Maybe<std::string>& name) {
    if (code && name) return std::to_string(*code) + "_" + *name;
    return name ? *name : code ? std::to_string(*code) : "null";
}

template <std::size_t N, class E>
std::string Named(const std::array<const char*, N>& names, E kind) {  // from 1 on
    const auto i = static_cast<std::size_t>(kind) - 1;
    return i < N ? names[i] : "unexpected";
}

}  // namespace

std::string GetLoadErrorString(const LoadError& error) { return Named(std::array{"request_failed", "no_fill", "already_used"}, error.Type); }
std::string GetShowErrorString(const ShowError& error) {
    if (error.Type == ShowError::Kind::ShowFailed) return "show_failed_" + BuildNetworkErrorString(error.AdapterCode, error.ErrorName);
    return Named(std::array{"unexpected", "not_requested", "no_longer_available", "loading", "", "already_used"}, error.Type);
}
std::string ToMediationError(const InstanceError& error) {
    return Named(std::array{"network", "timeout", "init", "config", "classname", "unexpected", "unsupported", "skipped", "reinit"}, error.Type);
}
std::string ToNetworkError(const std::string& instance, const InstanceError& error) {
    return instance + "_" +
           (error.Type == InstanceError::Kind::LoadFailed ? BuildNetworkErrorString(error.AdapterCode, error.Name) : ToMediationError(error));
}

EventParameters ParseLoadResult(const LoadResult& result) {
    using Outcome = InstanceResult::Outcome;
    EventParameters all{{"lifecycle_id", result.LifecycleId}, {"waterfall_id", result.WaterfallId}};
    const auto list = [] { return JsonValue::Array(); };
    JsonValue classes = list(), raw = list(), waterfall = list(), latencies = list(), mediation = list(), network = list();
    double latency = 0;
    const InstanceResult* success = nullptr;
    const auto tried = [&](const InstanceResult& one) {
        waterfall.Append(one.Name);
        latencies.Append(one.Latency.TotalSeconds());
        latency += one.Latency.TotalSeconds();
    };
    for (const InstanceResult& one : result.Instances) {
        classes.Append(one.Classname);
        raw.Append(one.Name);
        if (one.Result == Outcome::Success && !success) success = &one;
        if (one.Result != Outcome::Failure) continue;
        tried(one);
        mediation.Append(ToMediationError(one.Error));
        network.Append(ToNetworkError(one.Name, one.Error));
    }
    if (!result.Instances.empty()) {
        all["waterfall_classnames"] = classes;
        all["waterfall_raw"] = raw;
    }
    if (success) {
        tried(*success);
        all["network"] = success->Name;
        all["network_classname"] = success->Classname;
        all["estimated_ecpm"] = success->Ecpm;
        all["waterfall_network_latency"] = success->Latency.TotalSeconds();
        all["creative_id"] = success->CreativeId;
        all["waterfall_position"] = waterfall.Size();
    }
    all["waterfall"] = waterfall;
    all["waterfall_latency"] = latencies;
    all["latency"] = latency;
    all["waterfall_mediation_error"] = mediation;
    all["waterfall_network_error"] = network;
    return all;
}

EventParameters ParsePrebiddingResults(const PrebiddingResults& results) {
    JsonValue ecpms = JsonValue::Array(), errors = JsonValue::Array();
    for (const auto& [bidder, ecpm] : results.Successes) ecpms.Append(bidder + "_" + JsonValue(ecpm).ToText());
    for (const auto& [bidder, error] : results.Failures) errors.Append(bidder + "_" + BuildNetworkErrorString(error.AdapterCode, error.Name));
    return {{"prebid_ecpms", ecpms}, {"prebid_errors", errors}};
}

void GantrelAdTracker::SetAppProperties(const AdTrackingPropertiesSupplier& supplier) {
    if (supplier) _appProperties = supplier();
}

void GantrelAdTracker::TrackEvent(const std::string& name, EventParameters properties) {
    if (++_eventsCounter[name] % GetTrackValue(name) != 0) return;
    properties["lifecycle_counter"] = _lifecycleCounter;
    properties["adunit_id"] = _placementId;
    properties["mediator"] = "zorv";
    properties["ads_service"] = "gantrel_simplified";
    for (const auto& [key, value] : _appProperties) properties["app_" + key] = value;
    if (_eventTracker) _eventTracker(name, properties);
}

void GantrelAdTracker::TrackLoad(const std::string& name, const LoadResult& result) {
    ++_lifecycleCounter;
    _loadResult = ParseLoadResult(result);
    TrackEvent(name);
}
void GantrelAdTracker::TrackBannerRequest() {
    _impressionNumber = 0;
    _loadResult.clear();
    TrackEvent("banner_request");
}
void GantrelAdTracker::TrackImpression(const std::string& name, const std::string& subNetworkName) {
    EventParameters properties = _loadResult;
    properties["impression_number"] = ++_impressionNumber;
    properties["placement_impression_count"] = ++_placementImpressionNumber;
    properties["sub_network"] = subNetworkName;
    TrackEvent(name, std::move(properties));
}
void GantrelAdTracker::TrackFailedToLoad(const std::string& name, const LoadError& error, const LoadResult& result) {
    EventParameters properties = ParseLoadResult(result);
    properties["error"] = GetLoadErrorString(error);
    TrackEvent(name, std::move(properties));
}
void GantrelAdTracker::TrackFailedToShow(const std::string& name, const ShowError& error) {
    EventParameters properties = _loadResult;
    properties["error"] = GetShowErrorString(error);
    TrackEvent(name, std::move(properties));
}

}  // namespace Vandrel::Ads::Gantrel
