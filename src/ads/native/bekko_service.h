#pragma once

#include "native/ad_space.h"
#include "sdk/service.h"

namespace Vandrel::Ads {

// What the native library has switched on for this player. All is off until it reports.
class BekkoToggles {
public:
    static constexpr const char* SDK_USER_PROPERTY_DISABLED = "sdk_user_property_disabled";
    static void Init(std::vector<std::string> toggles);
    static bool IsEnabled(const std::string& key);
    static bool IsInitialized();
};

// All ad spaces by name, over this platform's back end. A name that isn't there, or whose kind is switched off, shows
// nothing and harms nobody.
class BekkoService final : public AdsService {
public:
    explicit BekkoService(std::shared_ptr<AdSpaceProvider> adSpaceProvider) : _adSpaceProvider(std::move(adSpaceProvider)) {}

    Observable<Unit> Initialize(const AdsConfig& config) override;
    void Load(const std::string& spaceId, const AdTrackingPropertiesSupplier& properties) override;
    void Hide(const std::string& spaceId) override;
    bool IsAvailable(const std::string& spaceId) override;
    // A banner answers at once whether it was there. Any other is shown when this is subscribed to, and answers whether
    // it was watched to the end.
    Observable<bool> Show(const std::string& spaceId, const AdTrackingPropertiesSupplier& properties) override;
    Observable<AdSpaceEvent> OnEvent(const std::string& spaceId) override;

private:
    std::shared_ptr<AdSpace> Enabled(const std::string& spaceId) const;
    std::shared_ptr<AdSpaceProvider> _adSpaceProvider;
    AdSpaceEnabler _spaceEnabler;
    std::map<std::string, std::shared_ptr<AdSpace>> _spaces;
};

}  // namespace Vandrel::Ads
