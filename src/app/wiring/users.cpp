#include "wiring.h"

#include "backend/accessors.h"
#include "backend/platform_services.h"
#include "economy/lives.h"
#include "foundation/wiring.h"
#include "trivia/question_service.h"
#include "users/parts.h"

namespace Vandrel {
namespace {

void JoinUsers() {
    using namespace Users;
    Singleton<ILoggedUserInfoRepository>(RepositoryProvider::LoggedUserInfoRepository, MakeLoggedUserInfoRepository);
    Singleton<IPlayerIdentity>(ServiceProvider::PlayerIdentity, [] { return MakePlayerIdentity(RepositoryProvider::LoggedUserInfoRepository()); });
    Singleton<Users::UsersService>(ServiceProvider::UsersService, [] { return MakeUsersService(*ServiceProvider::PlatformServices()); });
    Singleton<IUserAccountService>(ServiceProvider::PlatformUserAccountServiceAdapter, [] {
        return MakeUserAccountService(ServiceProvider::UsersService(), {[] { return false; }, [] {}, nullptr});
    });

    Singleton<IProfilePictureService>(ServiceProvider::ProfilePictureService, [] { return MakeProfilePictureService(ServiceProvider::ImageService()); });
    Singleton<IProfileService>(ServiceProvider::ProfileService, [] {
        return MakeProfileService(ServiceProvider::PlatformUserAccountServiceAdapter(), ServiceProvider::WebClient(), ServiceProvider::ProfilePictureService());
    });
    Singleton<IApiLevelService>(ServiceProvider::ApiLevelService, [] {
        return MakeApiLevelService(ServiceProvider::WebClient(), [] { return ActionsProvider::HasInfiniteLives()->Execute(); });
    });
}

const Wiring users("users", JoinUsers);

}  // namespace
}  // namespace Vandrel
