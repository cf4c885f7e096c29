#pragma once

#include "sdk/config.h"

namespace Vandrel {
class IGameSettingsService;
namespace Analytics {
class IUserPropertiesRepository;
}
namespace Device {
class IAdConsent;
}
namespace Users {
class IUserAccountService;
}
}  // namespace Vandrel

namespace Vandrel::Ads {

// What the game tells the advertisements of itself, of the player and of where their events go.
class AdsConfigFactory {
public:
    AdsConfigFactory(std::shared_ptr<Users::IUserAccountService> userAccountService,
                     std::shared_ptr<Analytics::IUserPropertiesRepository> userPropertiesRepository, std::shared_ptr<IGameSettingsService> settings,
                     std::shared_ptr<Device::IAdConsent> consent)
        : _userAccountService(std::move(userAccountService)), _userPropertiesRepository(std::move(userPropertiesRepository)),
          _settings(std::move(settings)), _consent(std::move(consent)) {}
    AdsConfig CreateConfig() const;
    void PlayerLikes(const std::string& category) const;  // a tag for advertisements that suit him, if he wants such

private:
    std::shared_ptr<ExternalAdTracker> CreateTracker() const;
    std::shared_ptr<Users::IUserAccountService> _userAccountService;
    std::shared_ptr<Analytics::IUserPropertiesRepository> _userPropertiesRepository;
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<Device::IAdConsent> _consent;
    std::shared_ptr<std::string> _liked = std::make_shared<std::string>();
};

}  // namespace Vandrel::Ads
