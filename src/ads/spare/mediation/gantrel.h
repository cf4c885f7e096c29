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

struct ImpressionData {
    double Revenue = 0, Ecpm = 0;
    std::string PlacementId, NetworkName, SubNetworkName, CreativeId, AdSpace;
    LoadResult WaterfallResult;
};

// What happens to a placement.
struct PlacementEvent {
    enum class Kind { Loaded, Showed, Impression, FailedToShow, Dismissed, Clicked, EarnedReward };
    std::string PlacementId;
    Kind Type = Kind::Loaded;
    LoadResult Result;      // Loaded
    ShowError Error;        // FailedToShow
    ImpressionData Earned;  // Impression
};

// For trying the mediator's own consent form as if from elsewhere.
struct CMPDebugSettings {
    enum class Geography { Disabled, EEA, NotEEA };
    Geography DebugGeography = Geography::Disabled;
};
struct ConsentInformation {
    Maybe<bool> HasUserConsent, DoNotSell, IsChildDirected;  // none: not answered
    bool IsCMPAutomationEnabled = false;
    Maybe<Gantrel::CMPDebugSettings> CMPDebugSettings;
    bool operator==(const ConsentInformation& other) const {  // what the player said; not how it is tried
        return HasUserConsent == other.HasUserConsent && DoNotSell == other.DoNotSell && IsChildDirected == other.IsChildDirected &&
               IsCMPAutomationEnabled == other.IsCMPAutomationEnabled;
    }
};

// For the choice of advertisements. Whoever builds on it changes it too: all see the same values.
class CustomProperties {
public:
    using Value = std::variant<bool, int, std::int64_t, float, double, std::string, std::vector<std::string>>;
    using Values = std::map<std::string, Value>;

    class Builder {
    public:
        Builder() : _values(std::make_shared<Values>()) {}
        explicit Builder(const CustomProperties& from) : _values(from._values) {}
        Builder& Add(const std::string& key, Value value) { return (*_values)[key] = std::move(value), *this; }
        CustomProperties Build() const { return CustomProperties(_values); }

    private:
        std::shared_ptr<Values> _values;
    };

    CustomProperties() : _values(std::make_shared<Values>()) {}
    Builder NewBuilder() const { return Builder(*this); }
    const Values& GetAll() const { return *_values; }
    // Of exactly that type, else none. Throws where there is no such key.
    template <class T>
    Maybe<T> Get(const std::string& key) const {
        const T* value = std::get_if<T>(&_values->at(key));
        return value ? Maybe<T>(*value) : Nothing;
    }
    EventParameters ToGantrelCustomProperties() const;  // the mediator takes no 64-bit integers

private:
    explicit CustomProperties(std::shared_ptr<Values> values) : _values(std::move(values)) {}
    std::shared_ptr<Values> _values;
};
struct InitSettings {
    std::string AppId = "ads-sdk-demo";
    bool Test = true, Verbose = false;
    std::string UserId;
    Gantrel::CustomProperties CustomProperties;
    ConsentInformation Consent;
};
struct InitResult {
    bool IsSuccess = true;
    int ErrorCode = 0;
    std::string ErrorDescription;
};

enum class BannerSize { Phone, Tablet, Mrec };

class IGantrelAds {
public:
    virtual ~IGantrelAds() = default;
    virtual Observable<InitResult> StartWith(const InitSettings& settings) = 0;  // one item
    virtual void CreateBanner(const std::string& placementId, BannerSize size, AdSpacePosition position) = 0;
    virtual void Load(AdSpaceType type, const std::string& placementId) = 0;
    virtual bool IsReady(AdSpaceType type, const std::string& placementId) = 0;
    virtual void Show(AdSpaceType type, const std::string& placementId) = 0;
    virtual void HideBanner(const std::string& placementId) = 0;
    virtual Observable<PlacementEvent> Events(AdSpaceType type) = 0;
};

}  // namespace Vandrel::Ads::Gantrel
