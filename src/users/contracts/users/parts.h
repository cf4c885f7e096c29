#pragma once

#include "users/avatar.h"
#include "users/facebook.h"
#include "users/profiles.h"
#include "users/tracking.h"
#include "users/tutorial.h"

// What the wiring makes of the accounts.
namespace Vandrel {
class IFeature;
class IPlayerIdentity;
class ITimeProvider;
class IUserPlayerPrefs;
class IWebClient;
class KeptRequests;
class PlatformServices;
namespace Trivia {
class IImageService;
}
}  // namespace Vandrel

namespace Vandrel::Users {

class UsersService;

// What a logout undoes outside the accounts.
struct LogoutEffects {
    std::function<bool()> isSocial;  // the player came in with Facebook
    std::shared_ptr<IAccountStep> facebookLogout;
    std::function<void()> forgetProperties;  // what analytics keeps of the user
};

std::shared_ptr<UsersService> MakeUsersService(const PlatformServices& platform);
Observable<Unit> LoginWithEmail(std::shared_ptr<UsersService> users, const std::string& email);  // past the login screen, for tools
std::shared_ptr<ILoggedUserInfoRepository> MakeLoggedUserInfoRepository();
std::shared_ptr<IPlayerIdentity> MakePlayerIdentity(std::shared_ptr<ILoggedUserInfoRepository> info);
std::shared_ptr<IUserAccountService> MakeUserAccountService(std::shared_ptr<UsersService> users, LogoutEffects logout);

std::shared_ptr<IProfilePictureService> MakeProfilePictureService(std::shared_ptr<Trivia::IImageService> images);
// Forgets all profiles when another player comes.
std::shared_ptr<IProfileService> MakeProfileService(std::shared_ptr<IUserAccountService> account, std::shared_ptr<IWebClient> webClient,
                                                    std::shared_ptr<IProfilePictureService> pictures);
std::shared_ptr<IApiLevelService> MakeApiLevelService(std::shared_ptr<IWebClient> webClient, std::shared_ptr<KeptRequests> kept,
                                                      std::function<bool()> hasInfiniteLives);

std::shared_ptr<IGetInitDailyChallengeDate> MakeGetInitDailyChallengeDate(std::shared_ptr<IUserPlayerPrefs> prefs,
                                                                          std::shared_ptr<ITimeProvider> time);

std::shared_ptr<ITutorialService> MakeTutorialService(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<IUserAccountService> account);
std::shared_ptr<ITutorialProgressService> MakeTutorialProgressService(std::shared_ptr<IUserPlayerPrefs> prefs,
                                                                      std::shared_ptr<IUserAccountService> account,
                                                                      std::function<std::string()> language);

std::shared_ptr<IAvatarFrames> MakeNoAvatarFrames();  // until there are frames to wear

std::shared_ptr<IFacebookService> MakeFacebookService();
std::shared_ptr<IIdfaService> MakeIdfaService();
std::shared_ptr<IAccountStep> MakeInitializeFacebook();
std::shared_ptr<IAccountStep> MakeFacebookLogout(std::shared_ptr<IFacebookService> facebook);
std::shared_ptr<IAccountStep> MakeInitializeCrashlytics(std::shared_ptr<INotifyEvent> notifyEvent);
std::shared_ptr<ITrackingAuthorisation> MakeTrackingAuthorisation();
std::shared_ptr<ICanShowIDFA> MakeCanShowIDFA(std::shared_ptr<IFeature> feature, std::shared_ptr<ITrackingAuthorisation> system);

// The classes that templates name, and the views that the navigation makes.
void RegisterAccountWidgets();
void RegisterLoginView();

}  // namespace Vandrel::Users

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Users::UsersService> UsersService{"ServiceProvider.UsersService"};
}
