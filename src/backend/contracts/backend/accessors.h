/*
 * Gives the backend's services one constant each through which other code reaches them, typed by
 * the interface or class it stands for. Those types are only declared here, so including this
 * header doesn't bring in theirs; code that calls a service's methods has to include that
 * service's header too. Being inline, each accessor is one and the same object in all files that
 * include it.
 */
#pragma once

#include "foundation/accessor.h"

namespace Vandrel {

class CampaignService;
class IApiTimeService;
class IApplicationSettings;
class IGameSettingsService;
class IGetRemoteConfiguration;
class ILocalPlayerPrefs;
class ILocalStorage;
class IPlayerIdentity;
class IRegionService;
class ITimeProvider;
class IUserPlayerPrefs;
class IWebClient;
class OverrideableGameSettings;
class PlatformServices;

namespace ServiceProvider {
// The text repeats the accessor's qualified name. The compiler doesn't compare the two, so a
// rename has to change both.
inline constexpr Accessor<Vandrel::IApplicationSettings> ApplicationSettings{"ServiceProvider.ApplicationSettings"};
inline constexpr Accessor<CampaignService> Campaign{"ServiceProvider.Campaign"};
inline constexpr Accessor<IGameSettingsService> GameSettings{"ServiceProvider.GameSettings"};
inline constexpr Accessor<ILocalPlayerPrefs> LocalPlayerPrefs{"ServiceProvider.LocalPlayerPrefs"};
inline constexpr Accessor<ILocalStorage> LocalStorage{"ServiceProvider.LocalStorage"};
inline constexpr Accessor<ITimeProvider> LocalTimeProvider{"ServiceProvider.LocalTimeProvider"};
// After this line the bare name means the accessor inside this namespace, and the class needs
// Vandrel:: before it.
inline constexpr Accessor<Vandrel::PlatformServices> PlatformServices{"ServiceProvider.PlatformServices"};
// The accounts provide it; until then nobody is logged in.
inline constexpr Accessor<IPlayerIdentity> PlayerIdentity{"ServiceProvider.PlayerIdentity"};
// The same, for whoever changes them while the program runs: developer tools and tests.
inline constexpr Accessor<OverrideableGameSettings> ProvideOverrideableGameSettings{"ServiceProvider.ProvideOverrideableGameSettings"};
inline constexpr Accessor<IRegionService> RegionService{"ServiceProvider.RegionService"};
inline constexpr Accessor<IApiTimeService> TimeService{"ServiceProvider.TimeService"};
inline constexpr Accessor<IUserPlayerPrefs> UserPlayerPrefs{"ServiceProvider.UserPlayerPrefs"};
inline constexpr Accessor<IWebClient> WebClient{"ServiceProvider.WebClient"};
}  // namespace ServiceProvider

namespace ActionsProvider {
inline constexpr Accessor<IGetRemoteConfiguration> GetRemoteConfiguration{"ActionsProvider.GetRemoteConfiguration"};
}

}  // namespace Vandrel
