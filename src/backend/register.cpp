#include "backend/register.h"

#include "backend/accessors.h"
#include "backend/application_client.h"
#include "backend/campaign.h"
#include "backend/kept_requests.h"
#include "backend/overrideable_game_settings.h"
#include "backend/platform_services.h"
#include "backend/player_identity.h"
#include "backend/player_prefs.h"
#include "backend/region.h"
#include "backend/remote_settings.h"
#include "backend/server_time.h"
#include "backend/settings.h"
#include "foundation/numbers.h"
#include "foundation/tweeners.h"
#include "foundation/wiring.h"
#include "spare/register.h"

namespace Vandrel {
namespace {

using std::make_shared;

std::string PlatformUrl() { return ReplacedAll(ApplicationSettings::GetString("UrlPrefix"), "/games/", ""); }

}  // namespace

void RegisterBackend(BackendListeners listeners) {
    RegisterTweeners();
    RegisterSpareOfBackend();

    // Platform, settings and storage
    Singleton<IApplicationSettings>(ServiceProvider::ApplicationSettings, [] { return make_shared<ApplicationSettings>(); });
    Singleton<IWebClient>(ServiceProvider::WebClient, "kvrWebClient", [updateWanted = listeners.updateWanted, renewSession = listeners.renewSession] {
        return MakeApplicationWebClient(ServiceProvider::PlayerIdentity(), ServiceProvider::RegionService(), updateWanted, renewSession);
    });
    Singleton<PlatformServices>(ServiceProvider::PlatformServices, [] {
        return PlatformServices::With(PlatformUrl(), QlvSettings::GetStringOrDefault("GameID"), ServiceProvider::WebClient());
    });
    Singleton<GetRemoteConfiguration>(ActionsProvider::GetRemoteConfiguration, [] {
        return make_shared<GetRemoteConfiguration>(ServiceProvider::PlatformServices(), ServiceProvider::PlayerIdentity(),
                                                   ServiceProvider::Campaign(), ServiceProvider::RegionService());
    });
    Singleton<OverrideableGameSettings>(ServiceProvider::ProvideOverrideableGameSettings, [] {
        return make_shared<OverrideableGameSettings>(
            make_shared<PlatformRemoteConfigService>(ActionsProvider::GetRemoteConfiguration(), ServiceProvider::PlatformServices()));
    });
    ServiceProvider::GameSettings.Provide([] { return ServiceProvider::ProvideOverrideableGameSettings(); });
    Singleton<LocalPlayerPrefsRepository>(ServiceProvider::LocalPlayerPrefs, "playerPrefs", [] { return make_shared<LocalPlayerPrefsRepository>(); });
    Singleton<UserPlayerPrefsRepository>(ServiceProvider::UserPlayerPrefs, "userPlayerPrefs",
                                         [] { return make_shared<UserPlayerPrefsRepository>(ServiceProvider::PlayerIdentity()); });
    Singleton<LocalPlayerPrefs>(ServiceProvider::LocalStorage, [] { return make_shared<LocalPlayerPrefs>(); });

    // The player
    Singleton<RegionService>(ServiceProvider::RegionService, [] {
        return make_shared<RegionService>(ServiceProvider::LocalPlayerPrefs(), make_shared<GetGeoIp>(PlatformUrl()),
                                          [] { return RegionsOf(*ServiceProvider::GameSettings()); });
    });
    Singleton<CampaignService>(ServiceProvider::Campaign, [campaignKnown = listeners.campaignKnown] {
        const auto player = ServiceProvider::PlayerIdentity();
        const auto repository = make_shared<PlayerPrefsCampaignRepository>(ServiceProvider::UserPlayerPrefs(), player);
        return make_shared<CampaignService>(make_shared<BackendCampaignAPI>(player, repository, ServiceProvider::WebClient()), campaignKnown);
    });
    Singleton<KeptRequests>(ServiceProvider::KeptRequests, [] {
        return make_shared<KeptRequests>(ServiceProvider::PlatformServices(), ServiceProvider::PlayerIdentity(), ServiceProvider::LocalPlayerPrefs());
    });

    // Time
    Singleton<LocalTimeProvider>(ServiceProvider::LocalTimeProvider, [] { return make_shared<LocalTimeProvider>(); });
    Singleton<BackendApiTimeService>(ServiceProvider::TimeService, [] {
        return make_shared<BackendApiTimeService>(ServiceProvider::PlayerIdentity(), make_shared<ServerTime>(ServiceProvider::WebClient()),
                                                  make_shared<LocalTime>(), ServiceProvider::GameSettings());
    });
}

}  // namespace Vandrel
