#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"
#include "users/user.h"

namespace Vandrel::Users {

struct UserId {
    std::string Value;  // empty: nobody is logged in
    bool IsEmpty() const { return Value.empty(); }
    Maybe<UserId> AsMaybe() const;
    bool operator==(const UserId&) const = default;
};
struct UserName {
    std::string Value;
    bool IsEmpty() const { return Value.empty(); }
    bool operator==(const UserName&) const = default;
};
struct UserEmail {
    std::string Value;
    bool IsEmpty() const { return Value.empty(); }
    bool IsGuest() const { return Value.find("@guest-") != std::string::npos; }  // made up for somebody without an account; nobody sees it
    bool operator==(const UserEmail&) const = default;
};
struct EmailPassword {
    std::string Value;
    bool operator==(const EmailPassword&) const = default;
};

// The logged account as every feature sees it. A guest without a profile name counts as nobody.
class IUserAccountService {
public:
    virtual ~IUserAccountService() = default;
    virtual Maybe<User> Get() = 0;
    virtual Observable<UserId> GetUserIdAsync() = 0;  // read when subscribed
    virtual Observable<Unit> Logout() = 0;
    virtual UserId GetUserId() = 0;
    virtual Observable<Unit> InitUser() = 0;
    virtual bool HasIdentityWithProvider(const std::string& provider) = 0;
    virtual UserEmail GetUserEmail() = 0;
    virtual bool IsLoggedOnlyWithFacebook() = 0;
    virtual bool IsLoggedWithFacebook() = 0;
    virtual UserName GetUserName() = 0;
    virtual std::string GetPictureUrl() = 0;
    virtual Observable<Unit> ChangePassword(const EmailPassword& newPassword) = 0;
};

// Whether the last login made a new account; false again after a restart.
struct LoggedUserInfo {
    bool IsNew = false;
};
class ILoggedUserInfoRepository {
public:
    virtual ~ILoggedUserInfoRepository() = default;
    virtual LoggedUserInfo Get() = 0;
    virtual void SetIsNew(bool isNew) = 0;
};

}  // namespace Vandrel::Users

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Users::IUserAccountService> PlatformUserAccountServiceAdapter{"ServiceProvider.PlatformUserAccountServiceAdapter"};
}
namespace Vandrel::RepositoryProvider {
inline constexpr Accessor<Users::ILoggedUserInfoRepository> LoggedUserInfoRepository{"RepositoryProvider.LoggedUserInfoRepository"};
}
