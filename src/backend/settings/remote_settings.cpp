#include "backend/remote_settings.h"

#include "backend/campaign.h"
#include "backend/platform_services.h"
#include "backend/player_identity.h"
#include "backend/region.h"
#include "backend/try_again.h"
#include "engine/application.h"
#include "foundation/business_exception.h"
#include "foundation/numbers.h"
#include "settings/unreadable.h"

namespace Vandrel {
namespace {

// The device keeps what it has when nothing can be fetched, and the game goes on.
Observable<Unit> SyncConfigFor(const std::string& userId, PlatformServices& platform, const CampaignService& campaign, const IRegionService& region) {
    return platform.RemoteConfigurations()
        .SyncConfigurations(userId, PlatformType::Android, Application::Version(), region.GetIpRegion(), campaign.Segment())
        .AsUnit()
        .OrLog()
        .DefaultIfEmpty();
}

// What isn't the network's fault ends the start, with a name.
Observable<Unit> Named(const Observable<Unit>& synchronisation) {
    return synchronisation.Catch([](const std::exception&) {
        return Observable<Unit>::Throw(InitializationException("InitializeRemoteConfigurations", std::current_exception()));
    });
}

template <class T, class F>
T Read(const Maybe<Configuration>& configuration, T defaultValue, F read) {
    if (!configuration) return defaultValue;
    try {
        return read(*configuration);
    } catch (const BadConfigurationParseException&) {
        TellUnreadable(configuration->Key, configuration->AsString());
        return defaultValue;
    }
}

Maybe<Configuration> Get(PlatformServices& platform, const std::string& gameSetting) {
    return platform.RemoteConfigurations().GetConfiguration(Lowered(gameSetting));
}

}  // namespace

GetRemoteConfiguration::GetRemoteConfiguration(std::shared_ptr<PlatformServices> platformServices, std::shared_ptr<IPlayerIdentity> player,
                                               std::shared_ptr<CampaignService> campaignService, std::shared_ptr<IRegionService> regionService)
    : _platformServices(std::move(platformServices)), _player(std::move(player)), _campaignService(std::move(campaignService)),
      _regionService(std::move(regionService)) {}

Observable<Unit> GetRemoteConfiguration::GetForUserLogged() {
    return Named(Observable<Unit>::Defer([platform = _platformServices, player = _player, campaign = _campaignService, region = _regionService] {
        const std::string userId = player->UserId();
        return userId.empty() ? Observable<Unit>::Return(Unit()) : SyncConfigFor(userId, *platform, *campaign, *region);
    }));
}

Observable<Unit> GetRemoteConfiguration::GetForGuestUser() {
    return Named(Observable<Unit>::Defer([platform = _platformServices, campaign = _campaignService, region = _regionService] {
        return SyncConfigFor("guest-user", *platform, *campaign, *region).Timeout(StartPatience).OrLog().DefaultIfEmpty();
    }));
}

PlatformRemoteConfigService::PlatformRemoteConfigService(std::shared_ptr<IGetRemoteConfiguration> getRemoteConfig,
                                                         std::shared_ptr<PlatformServices> platformServices)
    : _getRemoteConfig(std::move(getRemoteConfig)), _platformServices(std::move(platformServices)) {}

std::string PlatformRemoteConfigService::GetString(const std::string& gameSetting, const std::string& defaultValue) {
    return Read(Get(*_platformServices, gameSetting), defaultValue, [](const Configuration& c) { return c.AsString(); });
}
int PlatformRemoteConfigService::GetInt(const std::string& gameSetting, int defaultValue) {
    return Read(Get(*_platformServices, gameSetting), defaultValue, [](const Configuration& c) { return c.AsInt(); });
}
bool PlatformRemoteConfigService::GetBool(const std::string& gameSetting, bool defaultValue) {
    return Read(Get(*_platformServices, gameSetting), defaultValue, [](const Configuration& c) { return c.AsBool(); });
}
double PlatformRemoteConfigService::GetDouble(const std::string& gameSetting, double defaultValue) {
    return Read(Get(*_platformServices, gameSetting), defaultValue, [](const Configuration& c) { return c.AsDouble(); });
}

}  // namespace Vandrel
