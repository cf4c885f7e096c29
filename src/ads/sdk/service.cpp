#include "sdk/service.h"

#include "engine/log.h"
#include "sdk/logger.h"

namespace Vandrel::Ads {

Observable<bool> Outcome(const Observable<AdSpaceEvent>& events) {
    return events
        .Where(
            [](const AdSpaceEvent& event) { return event.Is(AdSpaceEventType::FailedShow, AdSpaceEventType::Canceled, AdSpaceEventType::Completed); })
        .Take(1)
        .Select([](const AdSpaceEvent& event) { return event.Is(AdSpaceEventType::Completed); });
}

Observable<Unit> AdsSdkService::Initialize(const AdsConfig& config) {
    if (_hasInitialized) return Observable<Unit>::Return({});
    const auto chosen = std::find_if(_backEnds.begin(), _backEnds.end(), [](const BackEnd& one) { return one.enabled(); });
    if (chosen == _backEnds.end()) throw std::runtime_error("No AdsService selected");
    _adsService = chosen->make();

    const auto report = [tracker = config.tracker, name = chosen->name](const std::string& error) {
        if (!tracker) return;
        EventParameters properties{{"ads_service", name}, {"success", error.empty()}};
        if (!error.empty()) properties["error"] = error;
        tracker->Track("ads_sdk_initialization", properties);
    };
    return _adsService->Initialize(config)
        .DoOnCompleted([this, report] {
            _hasInitialized = true;
            report("");
        })
        .TakeLast()
        .Catch([this, report](const std::exception& error) {
            // A mediator that failed to start can still show what it has.
            _hasInitialized = dynamic_cast<const AdsServiceInitializationException*>(&error) != nullptr;
            report(error.what());
            Logger::LogExceptionEvent(std::current_exception());
            Log(Severity::Warning, std::string("advertisements didn't start: ") + error.what());
            return Observable<Unit>::Empty();
        })
        .DefaultIfEmpty()
        .BoundTo(_life);
}

AdsService& AdsSdkService::Ready(const char* couldNot, const std::string& spaceId) const {
    if (!_hasInitialized) throw AdsServiceNotInitializedException(couldNot + spaceId);
    return *_adsService;
}

void AdsSdkService::Load(const std::string& spaceId, const AdTrackingPropertiesSupplier& propertiesSupplier) {
    Ready("Could not Load ", spaceId).Load(spaceId, propertiesSupplier);
}
void AdsSdkService::Hide(const std::string& spaceId) { Ready("Could not Hide ", spaceId).Hide(spaceId); }
bool AdsSdkService::IsAvailable(const std::string& spaceId) { return Ready("Could not check if IsAvailable ", spaceId).IsAvailable(spaceId); }

Observable<bool> AdsSdkService::Show(const std::string& spaceId, const AdTrackingPropertiesSupplier& propertiesSupplier) {
    if (!_hasInitialized) return Observable<bool>::Throw(AdsServiceNotInitializedException("Could not Show " + spaceId));
    return _adsService->Show(spaceId, propertiesSupplier);
}
Observable<AdSpaceEvent> AdsSdkService::OnEvent(const std::string& spaceId) {
    if (!_hasInitialized) return Observable<AdSpaceEvent>::Throw(AdsServiceNotInitializedException("Could not subscribe to OnEvent of " + spaceId));
    return _adsService->OnEvent(spaceId);
}

}  // namespace Vandrel::Ads
