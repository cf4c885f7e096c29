#include "native/bekko_service.h"

#include "engine/log.h"

namespace Vandrel::Ads {
namespace {

constexpr const char* Version = "10.69.0";

Maybe<std::vector<std::string>>& Toggles() {
    static Maybe<std::vector<std::string>> toggles;
    return toggles;
}

}  // namespace

void BekkoToggles::Init(std::vector<std::string> toggles) { Toggles() = std::move(toggles); }
bool BekkoToggles::IsEnabled(const std::string& key) { return IsInitialized() && std::ranges::find(*Toggles(), key) != Toggles()->end(); }
bool BekkoToggles::IsInitialized() { return Toggles().HasValue(); }

void AdSpaceEventEmitter::OnEvent(const std::string& eventName, const std::string& space) const {
    for (int i = 0; i <= static_cast<int>(AdSpaceEventType::NetworkImpression); ++i) {
        const auto type = static_cast<AdSpaceEventType>(i);
        if (eventName == NameOf(type)) return OnEvent({type, space});
    }
    Log(Severity::Warning, "Event " + eventName + " not added on AdSpaceEventType");
}

Observable<Unit> BekkoService::Initialize(const AdsConfig& config) {
    _spaceEnabler = config.spaceEnabler;
    _spaces.clear();
    const auto ready = _adSpaceProvider->Initialize(config);
    for (const AdSpaceConfig& one : config.adSpaceConfigs) {
        const auto space = _adSpaceProvider->Provide(one);
        if (space && !_spaces.emplace(one.name, space).second) throw std::runtime_error("there are two ad spaces '" + one.name + "'");
    }
    return ready
        .Do([tracker = config.tracker](const std::vector<std::string>& toggles) {
            BekkoToggles::Init(toggles);
            if (tracker && !BekkoToggles::IsEnabled(BekkoToggles::SDK_USER_PROPERTY_DISABLED))
                tracker->SetUserProperties({{"bekko_unity_version", Version}});
        })
        .AsUnit();
}

std::shared_ptr<AdSpace> BekkoService::Enabled(const std::string& spaceId) const {
    const auto found = _spaces.find(spaceId);
    return found != _spaces.end() && _spaceEnabler(found->second->GetType()) ? found->second : nullptr;
}

void BekkoService::Load(const std::string& spaceId, const AdTrackingPropertiesSupplier& properties) {
    if (const auto space = Enabled(spaceId)) space->Load(properties);
}
void BekkoService::Hide(const std::string& spaceId) {
    const auto found = _spaces.find(spaceId);
    if (found != _spaces.end()) found->second->Hide();
}
bool BekkoService::IsAvailable(const std::string& spaceId) {
    const auto space = Enabled(spaceId);
    return space && space->IsAvailable();
}

Observable<bool> BekkoService::Show(const std::string& spaceId, const AdTrackingPropertiesSupplier& properties) {
    const auto space = Enabled(spaceId);
    if (!space) return Observable<bool>::Return(false);
    if (space->GetType() == AdSpaceType::BANNER) {
        return Observable<bool>::Start([space, properties, available = space->IsAvailable()] {
            space->Show(properties);
            return available;
        });
    }
    return Observable<bool>::Defer([space, properties] {
        space->Show(properties);
        return Outcome(space->OnEvent());
    });
}

Observable<AdSpaceEvent> BekkoService::OnEvent(const std::string& spaceId) {
    const auto space = Enabled(spaceId);
    return space ? space->OnEvent() : Observable<AdSpaceEvent>::Empty();
}

}  // namespace Vandrel::Ads
