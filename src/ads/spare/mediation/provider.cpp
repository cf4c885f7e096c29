#include "spare/mediation/provider.h"

namespace Vandrel::Ads::Gantrel {
namespace {

constexpr const char* NO_AD_UNIT = "FailedToInit_NoAdUnit";
const TimeSpan RewardMayFollow = TimeSpan::FromSeconds(2);

// As the mediator takes it; null: not at all.
struct Written {
    JsonValue operator()(std::int64_t) const { return {}; }
    JsonValue operator()(const std::vector<std::string>& texts) const {
        JsonValue list = JsonValue::Array();
        for (const std::string& text : texts) list.Append(text);
        return list;
    }
    JsonValue operator()(const auto& value) const { return value; }
};

}  // namespace

using Type = AdSpaceEventType;

AdAdapter::AdAdapter(std::shared_ptr<IGantrelAds> ads, AdConfiguration configuration, GantrelAdTracker::EventTracker eventTracker)
    : _ads(std::move(ads)), _configuration(std::move(configuration)), _tracker(_configuration.adUnitId, std::move(eventTracker)) {
    _ads->Events(_configuration.adType)
        .Where([id = _configuration.adUnitId](const PlacementEvent& event) { return event.PlacementId == id; })
        .Subscribe(_life, [this](const PlacementEvent& event) { Hear(event); });
    if (_configuration.adType != AdSpaceType::BANNER) return;
    _ads->CreateBanner(_configuration.adUnitId, BannerSize::Phone, _configuration.position);
    _loading = true;
    _tracker.TrackBannerRequest();
}

std::string AdAdapter::Named(const char* what) const {
    constexpr std::array Kinds = {"banner_", "interstitial_", "rewarded_"};
    return Kinds.at(static_cast<std::size_t>(_configuration.adType)) + std::string(what);
}

void AdAdapter::Load(const AdTrackingPropertiesSupplier& properties) {
    _tracker.SetAppProperties(properties);
    const bool banner = _configuration.adType == AdSpaceType::BANNER;
    if (banner && !std::exchange(_loading, true)) _tracker.TrackBannerRequest();
    _ads->Load(_configuration.adType, _configuration.adUnitId);
    if (banner) _ads->HideBanner(_configuration.adUnitId);
}

bool AdAdapter::IsReady() const {
    return _configuration.adType == AdSpaceType::BANNER || _ads->IsReady(_configuration.adType, _configuration.adUnitId);
}

void AdAdapter::Show(const AdTrackingPropertiesSupplier& properties) {
    _waiting.Clear();
    _earned = _dismissed = false;
    _tracker.SetAppProperties(properties);
    _tracker.TrackEvent(Named("intention_show"));
    if (IsReady()) _ads->Show(_configuration.adType, _configuration.adUnitId);
    else _tracker.TrackEvent(Named("not_ready"));
}

void AdAdapter::Hide() const {
    if (_configuration.adType == AdSpaceType::BANNER) _ads->HideBanner(_configuration.adUnitId);
}

void AdAdapter::Hear(const PlacementEvent& event) {
    using Kind = PlacementEvent::Kind;
    switch (event.Type) {
        case Kind::Loaded:
            _loading = false;
            _tracker.TrackLoad(Named("load"), event.Result);
            return Emit(Type::Loaded);
        case Kind::Showed: return Emit(Type::Show);
        case Kind::Impression: return _tracker.TrackImpression(Named("impression"), event.Earned.SubNetworkName);
        case Kind::FailedToShow: _tracker.TrackFailedToShow(Named("fail_to_show"), event.Error); return Emit(Type::FailedShow);
        case Kind::Clicked: _tracker.TrackEvent(Named("click")); return Emit(Type::Click);
        case Kind::EarnedReward:
            _earned = true;
            if (_dismissed) Finish(true);
            return;
        case Kind::Dismissed: return Dismissed();
    }
}

void AdAdapter::Dismissed() {
    _tracker.TrackEvent(Named("close"));
    _dismissed = true;
    if (_earned || _configuration.adType != AdSpaceType::REWARDED_VIDEO) return Finish(true);
    Timer(RewardMayFollow).Subscribe(_waiting, [this] { Finish(false); });
}

void AdAdapter::Finish(bool earned) {
    _waiting.Clear();
    _earned = _dismissed = false;
    Emit(earned ? Type::Completed : Type::Canceled);
    Emit(Type::Closed);
}

EventParameters CustomProperties::ToGantrelCustomProperties() const {
    EventParameters all;
    for (const auto& [key, value] : *_values)
        if (const JsonValue one = std::visit(Written(), value); !one.IsNull()) all[key] = one;
    return all;
}

// --- The back end ---

Observable<Unit> GantrelSimplifiedProvider::Initialize(const AdsConfig& config) {
    InitSettings settings = _settings;
    settings.UserId = config.userIdSupplier();
    return _ads->StartWith(settings).Take(1).SelectMany([](const InitResult& result) {
        if (result.IsSuccess) return Observable<Unit>::Empty();
        return Observable<Unit>::Throw(
            AdsServiceInitializationException("GantrelSimplified Initialization Error [ ErrorCode: " + std::to_string(result.ErrorCode) +
                                              " - ErrorDescription: " + result.ErrorDescription + " ]"));
    });
}

std::shared_ptr<AdAdapter> GantrelSimplifiedProvider::Adapter(const std::string& spaceId) {
    const Maybe<AdConfiguration> configuration = _repository(spaceId);
    if (!configuration) return nullptr;
    auto& adapter = _adByPlacementIds[configuration->adUnitId == NO_AD_UNIT ? configuration->name : configuration->adUnitId];
    if (!adapter) adapter = std::make_shared<AdAdapter>(_ads, *configuration, _eventTracker);
    return adapter;
}

void GantrelSimplifiedProvider::Load(const std::string& spaceId, const AdTrackingPropertiesSupplier& properties) {
    if (const auto adapter = Adapter(spaceId)) adapter->Load(properties);
}
void GantrelSimplifiedProvider::Hide(const std::string& spaceId) {
    if (const auto adapter = Adapter(spaceId)) adapter->Hide();
}
bool GantrelSimplifiedProvider::IsAvailable(const std::string& spaceId) {
    const auto adapter = Adapter(spaceId);
    return adapter && adapter->IsReady();
}
// A banner answers whether it was there. Any other answers how it ended, or its prize would be paid before it was watched.
Observable<bool> GantrelSimplifiedProvider::Show(const std::string& spaceId, const AdTrackingPropertiesSupplier& properties) {
    const auto adapter = Adapter(spaceId);
    if (!adapter) return Observable<bool>::Return(false);
    return Observable<bool>::Defer([adapter, properties, isBanner = _repository(spaceId)->adType == AdSpaceType::BANNER] {
        const bool ready = adapter->IsReady();
        if (!ready || isBanner) {
            adapter->Show(properties);
            return Observable<bool>::Return(ready);
        }
        return Observable<bool>::Create([adapter, properties](const Emitter<bool>& emitter) {
            Outcome(adapter->OnEvent()).Subscribe(emitter, [emitter](bool watched) { emitter.Answer(watched); });
            adapter->Show(properties);  // it may fail inside this call
        });
    });
}
Observable<AdSpaceEvent> GantrelSimplifiedProvider::OnEvent(const std::string& spaceId) {
    const auto adapter = Adapter(spaceId);
    return adapter ? adapter->OnEvent() : Observable<AdSpaceEvent>::Empty();
}

}  // namespace Vandrel::Ads::Gantrel
