#include "users/parts.h"

#include "backend/platform_services.h"
#include "profile/account_adapter.h"
#include "profile/pictures.h"
#include "profile/profile_services.h"
#include "signin/facebook_service.h"
#include "tracking/tracking_prompt.h"
#include "tutorial/tutorials.h"

namespace Vandrel::Users {

std::shared_ptr<UsersService> MakeUsersService(const PlatformServices& platform) {
    return std::make_shared<UsersService>(AccountsApi(platform.ApiUrl(), platform.GameId(), platform.WebClient()), platform.GameId(),
                                          SessionManager::Default(), std::make_shared<SharedAccountsService>(std::make_shared<NoSharedStorage>()));
}

Observable<Unit> LoginWithEmail(std::shared_ptr<UsersService> users, const std::string& email) {
    return users->LoginWithEmailCredentials(email, "", "en").AsUnit().Finally([users] {});
}

std::shared_ptr<ILoggedUserInfoRepository> MakeLoggedUserInfoRepository() { return std::make_shared<LoggedUserInfoRepository>(); }

std::shared_ptr<IPlayerIdentity> MakePlayerIdentity(std::shared_ptr<ILoggedUserInfoRepository> info) {
    return std::make_shared<PlayerIdentity>(SessionManager::Default(), std::move(info));
}

std::shared_ptr<IUserAccountService> MakeUserAccountService(std::shared_ptr<UsersService> users, LogoutEffects logout) {
    return std::make_shared<PlatformUserAccountServiceAdapter>(std::move(users), std::move(logout));
}

std::shared_ptr<IProfilePictureService> MakeProfilePictureService(std::shared_ptr<Trivia::IImageService> images) {
    return std::make_shared<ProfilePictureService>(std::move(images));
}

std::shared_ptr<IProfileService> MakeProfileService(std::shared_ptr<IUserAccountService> account, std::shared_ptr<IWebClient> webClient,
                                                    std::shared_ptr<IProfilePictureService> pictures) {
    const auto backend = std::make_shared<BackendProfileService>(std::move(account), std::move(webClient), std::move(pictures));
    const auto profiles = std::make_shared<CheatFrameProfileService>(std::make_shared<CachedProfileService>(backend));
    const auto session = SessionManager::Default();
    Merge(session->OnLogin(), session->OnLogout()).Subscribe(ForTheProcess, [profiles] { profiles->Clear(); });
    return profiles;
}

std::shared_ptr<IApiLevelService> MakeApiLevelService(std::shared_ptr<IWebClient> webClient, std::shared_ptr<KeptRequests> kept,
                                                      std::function<bool()> hasInfiniteLives) {
    return std::make_shared<ApiLevelService>(
        std::move(webClient), std::move(kept), [] { return SessionManager::Default()->UserId(); }, std::move(hasInfiniteLives));
}

std::shared_ptr<IGetInitDailyChallengeDate> MakeGetInitDailyChallengeDate(std::shared_ptr<IUserPlayerPrefs> prefs,
                                                                          std::shared_ptr<ITimeProvider> time) {
    return std::make_shared<GetInitDailyChallengeDate>(std::move(prefs), std::move(time));
}

std::shared_ptr<ITutorialService> MakeTutorialService(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<IUserAccountService> account) {
    const std::shared_ptr<ITutorialService> tutorials = std::make_shared<PlayerPrefsTutorialService>(std::move(prefs), std::move(account));
    const auto restore = [tutorials] { tutorials->RegisterTutorial(std::make_shared<OnboardingTutorial>()); };
    restore();
    SessionManager::Default()->OnLogin().Subscribe(ForTheProcess, restore);  // each player has states of their own
    return tutorials;
}
std::shared_ptr<ITutorialProgressService> MakeTutorialProgressService(std::shared_ptr<IUserPlayerPrefs> prefs,
                                                                      std::shared_ptr<IUserAccountService> account,
                                                                      std::function<std::string()> language) {
    return std::make_shared<TutorialProgressService>(std::move(prefs), std::move(account), std::move(language));
}

std::shared_ptr<IAvatarFrames> MakeNoAvatarFrames() {
    struct NoFrames final : IAvatarFrames {
        Observable<Ref<SceneObject>> Get(const std::string&, const std::string&) override { return Observable<Ref<SceneObject>>::Empty(); }
    };
    return std::make_shared<NoFrames>();
}

std::shared_ptr<IFacebookService> MakeFacebookService() {
    return std::make_shared<PlatformFacebookService>(SignInProviderOf(IdentityProviders::Facebook));
}
std::shared_ptr<IIdfaService> MakeIdfaService() { return std::make_shared<PlatformIdfaService>(); }
std::shared_ptr<IAccountStep> MakeInitializeFacebook() { return std::make_shared<InitializeFacebook>(); }
std::shared_ptr<IAccountStep> MakeFacebookLogout(std::shared_ptr<IFacebookService> facebook) {
    return std::make_shared<FacebookLogout>(std::move(facebook));
}
std::shared_ptr<IAccountStep> MakeInitializeCrashlytics(std::shared_ptr<INotifyEvent> notifyEvent) {
    return std::make_shared<InitializeCrashlytics>(std::move(notifyEvent));
}
std::shared_ptr<ITrackingAuthorisation> MakeTrackingAuthorisation() { return std::make_shared<NoTrackingAuthorisation>(); }
std::shared_ptr<ICanShowIDFA> MakeCanShowIDFA(std::shared_ptr<IFeature> feature, std::shared_ptr<ITrackingAuthorisation> system) {
    return std::make_shared<CanShowIDFA>(std::move(feature), std::move(system));
}

}  // namespace Vandrel::Users
