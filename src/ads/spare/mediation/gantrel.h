#pragma once

#include "ads/ads_provider.h"
#include "sdk/config.h"

// What a mediator between ad networks brings, as this game calls it. None is built in: whoever adds one implements
// IGantrelAds, hands its reports over on the main thread, and gives AdsSdkService a back end with
// GantrelSimplifiedProvider over it.
namespace Vandrel::Ads::Gantrel {

struct InstanceError {
    enum class Kind {
        LoadFailed = 1,
        Timeout,
        InitializationFailed,
        InvalidConfiguration,
        InvalidClassname,
        Unexpected,
        UnsupportedType,
        Skipped,
        ReinitializationUnsupported
    };
    Kind Type = Kind::Unexpected;
    Maybe<int> AdapterCode;
    Maybe<std::string> Name;
};
struct LoadError {
    enum class Kind { RequestFailed = 1, NoFill, AlreadyUsed, Unexpected };
    Kind Type = Kind::Unexpected;
};
struct ShowError {
    enum class Kind { Unexpected = 1, NotRequested, NoLongerAvailable, Loading, ShowFailed, AlreadyUsed };
    Kind Type = Kind::Unexpected;
    Maybe<int> AdapterCode;
    Maybe<std::string> ErrorName;
};

// One network that was asked for an advertisement, or would have been next.
struct InstanceResult {
    enum class Outcome { Success, Failure, NotTried };
    Outcome Result = Outcome::NotTried;
    std::string Name, Classname, CreativeId;
    double Ecpm = 0;
    TimeSpan Latency;
    InstanceError Error;  // of a failure
};
struct LoadResult {
    std::string WaterfallId, LifecycleId;
    std::vector<InstanceResult> Instances;
};

// Networks that were asked for a price before anything was loaded.
struct PrebiddingResults {
    std::vector<std::pair<std::string, double>> Successes;  // who, and the price of a thousand
    std::vector<std::pair<std::string, InstanceError>> Failures;
};

// What happens to a placement.
struct PlacementEvent {
    enum class Kind { Loaded, Showed, Impression, FailedToShow, Dismissed, Clicked, EarnedReward };
    std::string PlacementId;
    Kind Type = Kind::Loaded;
    LoadResult Result;           // Loaded
    ShowError Error;             // FailedToShow
    std::string SubNetworkName;  // Impression
};

struct ConsentInformation {
    Maybe<bool> HasUserConsent, DoNotSell, IsChildDirected;  // none: not answered
    bool IsCMPAutomationEnabled = false;
    bool operator==(const ConsentInformation&) const = default;
};
struct InitSettings {
    std::string AppId = "ads-sdk-demo";
    bool Test = true, Verbose = false;
    std::string UserId;
    EventParameters CustomProperties;  // for the choice of advertisements
    ConsentInformation Consent;
};
struct InitResult {
    bool IsSuccess = true;
    int ErrorCode = 0;
    std::string ErrorDescription;
};

class IGantrelAds {
public:
    virtual ~IGantrelAds() = default;
    virtual Observable<InitResult> StartWith(const InitSettings& settings) = 0;  // one item
    virtual void CreateBanner(const std::string& placementId, AdSpacePosition position) = 0;
    virtual void Load(AdSpaceType type, const std::string& placementId) = 0;
    virtual bool IsReady(AdSpaceType type, const std::string& placementId) = 0;
    virtual void Show(AdSpaceType type, const std::string& placementId) = 0;
    virtual void HideBanner(const std::string& placementId) = 0;
    virtual Observable<PlacementEvent> Events(AdSpaceType type) = 0;
};

}  // namespace Vandrel::Ads::Gantrel
