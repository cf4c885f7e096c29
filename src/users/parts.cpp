#include "users/parts.h"

#include "backend/platform_services.h"
#include "profile/account_adapter.h"
#include "profile/pictures.h"
#include "profile/profile_services.h"

namespace Vandrel::Users {

std::shared_ptr<UsersService> MakeUsersService(const PlatformServices& platform) {
    return std::make_shared<UsersService>(AccountsApi(platform.ApiUrl(), platform.GameId(), platform.WebClient()), platform.GameId(),
                                          SessionManager::Default(), std::make_shared<SharedAccountsService>(std::make_shared<NoSharedStorage>()));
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

std::shared_ptr<IApiLevelService> MakeApiLevelService(std::shared_ptr<IWebClient> webClient, std::function<bool()> hasInfiniteLives) {
    return std::make_shared<ApiLevelService>(std::move(webClient), [] { return SessionManager::Default()->UserId(); }, std::move(hasInfiniteLives));
}

}  // namespace Vandrel::Users
