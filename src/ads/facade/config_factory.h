#pragma once

#include "sdk/config.h"

namespace Vandrel {
class IFeature;
class IGameSettingsService;
namespace Analytics {
class IUserPropertiesRepository;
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
                     std::shared_ptr<Analytics::IUserPropertiesRepository> userPropertiesRepository, std::shared_ptr<IFeature> feature,
                     std::shared_ptr<IGameSettingsService> settings)
        : _userAccountService(std::move(userAccountService)), _userPropertiesRepository(std::move(userPropertiesRepository)),
          _feature(std::move(feature)), _settings(std::move(settings)) {}
    AdsConfig CreateConfig() const;

private:
    std::shared_ptr<ExternalAdTracker> CreateTracker() const;
    std::shared_ptr<Users::IUserAccountService> _userAccountService;
    std::shared_ptr<Analytics::IUserPropertiesRepository> _userPropertiesRepository;
    std::shared_ptr<IFeature> _feature;
    std::shared_ptr<IGameSettingsService> _settings;
};

}  // namespace Vandrel::Ads
