#pragma once

#include "foundation/accessor.h"
#include "shell/view.h"
#include "streams/maybe.h"

namespace Vandrel::Users {
struct User;
}

namespace Vandrel::Shell {

// The logged player; a guest without a profile name counts as nobody.
class IGetUserProfile {
public:
    virtual ~IGetUserProfile() = default;
    virtual Maybe<Users::User> Execute() = 0;
};

// Ends the session, and forgets what analytics and the wallet know of the player.
class ILogoutProfile {
public:
    virtual ~ILogoutProfile() = default;
    virtual Observable<Unit> Execute() = 0;
};

// Back to the beginning: the entry view as the only screen, from which loading and login follow.
class INavigateToLogin {
public:
    virtual ~INavigateToLogin() = default;
    virtual void Execute() = 0;
};

// Opens the loading screen in the entry view's place; the screens of the start provide it.
class INavigateToLoading {
public:
    virtual ~INavigateToLoading() = default;
    virtual void Execute(const Ref<Navigator>& navigator) = 0;
};

// The home screen as the only one, in place of whatever the navigator shows.
class INavigateToHome {
public:
    virtual ~INavigateToHome() = default;
    virtual void Execute(const Ref<Navigator>& navigator) = 0;
};

// The jobs that the loading screen runs before it knows the player: one item each.
class IStartUpJobs {
public:
    virtual ~IStartUpJobs() = default;
    virtual Observable<Unit> Execute() = 0;
    virtual int Count() = 0;  // of the items, for the loading bar
};

// Everything that a logged player needs before the home screen opens: one item for each finished stage. The stream can
// be subscribed again, to try once more.
class ISyncService {
public:
    virtual ~ISyncService() = default;
    virtual Observable<Unit> Synchronize() = 0;
    virtual int Count() = 0;
};

}  // namespace Vandrel::Shell

namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Shell::IGetUserProfile> GetUserProfile{"ActionsProvider.GetUserProfile"};
inline constexpr Accessor<Shell::ILogoutProfile> GetLogoutAction{"ActionsProvider.GetLogoutAction"};
inline constexpr Accessor<Shell::INavigateToLogin> NavigateToLogin{"ActionsProvider.NavigateToLogin"};
inline constexpr Accessor<Shell::INavigateToLoading> NavigateToLoading{"ActionsProvider.NavigateToLoading"};
inline constexpr Accessor<Shell::INavigateToHome> NavigateToHome{"ActionsProvider.NavigateToHome"};
inline constexpr Accessor<Shell::IStartUpJobs> LoadJobs{"ActionsProvider.LoadJobs"};
}  // namespace Vandrel::ActionsProvider
namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Shell::ISyncService> Sync{"ServiceProvider.Sync"};
}
