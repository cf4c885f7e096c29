#pragma once

#include "backend/game_settings.h"

namespace Vandrel {

class CampaignService;
class IPlayerIdentity;
class IRegionService;
class PlatformServices;

class IGetRemoteConfiguration {
public:
    virtual ~IGetRemoteConfiguration() = default;
    // Always one item, also when nothing could be fetched.
    virtual Observable<Unit> GetForUserLogged() = 0;
    virtual Observable<Unit> GetForGuestUser() = 0;
};

class GetRemoteConfiguration final : public IGetRemoteConfiguration {
public:
    GetRemoteConfiguration(std::shared_ptr<PlatformServices> platformServices, std::shared_ptr<IPlayerIdentity> player,
                           std::shared_ptr<CampaignService> campaignService, std::shared_ptr<IRegionService> regionService);
    Observable<Unit> GetForUserLogged() override;
    Observable<Unit> GetForGuestUser() override;

private:
    std::shared_ptr<PlatformServices> _platformServices;
    std::shared_ptr<IPlayerIdentity> _player;
    std::shared_ptr<CampaignService> _campaignService;
    std::shared_ptr<IRegionService> _regionService;
};

// The game's settings out of the player's remote configuration. Keys are looked up in lower case.
class PlatformRemoteConfigService final : public IGameSettingsService {
public:
    PlatformRemoteConfigService(std::shared_ptr<IGetRemoteConfiguration> getRemoteConfig, std::shared_ptr<PlatformServices> platformServices);
    Observable<Unit> Initialize() override { return _getRemoteConfig->GetForUserLogged(); }
    std::string GetString(const std::string& gameSetting, const std::string& defaultValue) override;
    int GetInt(const std::string& gameSetting, int defaultValue) override;
    bool GetBool(const std::string& gameSetting, bool defaultValue) override;
    double GetDouble(const std::string& gameSetting, double defaultValue) override;

private:
    std::shared_ptr<IGetRemoteConfiguration> _getRemoteConfig;
    std::shared_ptr<PlatformServices> _platformServices;
};

}  // namespace Vandrel
