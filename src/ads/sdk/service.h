#pragma once

#include "sdk/config.h"

namespace Vandrel::Ads {

// What shows advertisements, by name of the ad space.
class AdsService {
public:
    virtual ~AdsService() = default;
    virtual Observable<Unit> Initialize(const AdsConfig& config) = 0;  // completes once it's ready, or fails
    virtual void Load(const std::string& spaceId, const AdTrackingPropertiesSupplier& propertiesSupplier) = 0;
    virtual void Hide(const std::string& spaceId) = 0;
    virtual bool IsAvailable(const std::string& spaceId) = 0;
    virtual Observable<bool> Show(const std::string& spaceId, const AdTrackingPropertiesSupplier& propertiesSupplier) = 0;
    virtual Observable<AdSpaceEvent> OnEvent(const std::string& spaceId) = 0;
};

// How a full-screen advertisement ends: true when it was watched to the end, which earns what it pays.
Observable<bool> Outcome(const Observable<AdSpaceEvent>& events);

class AdsServiceNotInitializedException : public std::runtime_error {
public:
    explicit AdsServiceNotInitializedException(const std::string& message)
        : std::runtime_error("AdsService is not initialized" + (message.empty() ? "" : ": " + message)) {}
};
class AdsServiceInitializationException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// One of two back ends, behind a guard: nothing reaches it before it's ready.
class AdsSdkService final : public AdsService {
public:
    struct BackEnd {
        std::string name;  // "bekko", "gantrel_simplified"
        std::function<std::shared_ptr<AdsService>()> make;
        std::function<bool()> enabled;
    };
    // The first one that is enabled is used.
    explicit AdsSdkService(std::vector<BackEnd> backEnds) : _backEnds(std::move(backEnds)) {}

    // Always one item and the end, also when the back end fails: the game goes on without. Throws when no back end is
    // enabled.
    Observable<Unit> Initialize(const AdsConfig& config) override;
    void Load(const std::string& spaceId, const AdTrackingPropertiesSupplier& propertiesSupplier) override;
    void Hide(const std::string& spaceId) override;
    bool IsAvailable(const std::string& spaceId) override;
    Observable<bool> Show(const std::string& spaceId, const AdTrackingPropertiesSupplier& propertiesSupplier) override;
    Observable<AdSpaceEvent> OnEvent(const std::string& spaceId) override;

private:
    AdsService& Ready(const char* couldNot, const std::string& spaceId) const;
    std::vector<BackEnd> _backEnds;
    std::shared_ptr<AdsService> _adsService;
    bool _hasInitialized = false;
    Lifetime _life;
};

}  // namespace Vandrel::Ads
