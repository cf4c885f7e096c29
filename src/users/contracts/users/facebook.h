#pragma once

#include "engine/asset.h"
#include "engine/ref.h"
#include "foundation/accessor.h"
#include "streams/observable.h"
#include "users/user_account.h"

namespace Vandrel {
class INotifyEvent;
}

namespace Vandrel::Users {

enum class FacebookTrackingMode { ENABLED, LIMITED };

class IFacebookService {
public:
    virtual ~IFacebookService() = default;
    virtual void LogOut() = 0;
    virtual bool IsLoggedIn() = 0;
    virtual bool IsTrackingModeLimited() = 0;
    virtual void EnableTrackingMode(bool enabled) = 0;
    virtual Observable<Unit> Login() = 0;
};
class IIdfaService {
public:
    virtual ~IIdfaService() = default;
    virtual bool IsAuthorized() = 0;
};

// A step of the start-up, or of a logout.
class IAccountStep {
public:
    virtual ~IAccountStep() = default;
    virtual Observable<Unit> Execute() = 0;
};

// For a button that signs an account's owner in to Facebook on this device too: a data asset, so that a template can say
// which.
class ScriptableFacebookApi : public Asset {
public:
    virtual void Init(std::shared_ptr<IFacebookService> facebook, std::shared_ptr<IUserAccountService> account,
                      std::shared_ptr<INotifyEvent> events) = 0;
    virtual bool CanLogin() = 0;  // false: the button hides
    virtual Observable<Unit> Login() = 0;
};

// The block of the settings that attaches a Facebook identity to the account or removes it.
class IBindFacebookView {
public:
    using OnStatus = std::function<void(const UserName&, const UserEmail&, bool hasFacebook)>;
    virtual ~IBindFacebookView() = default;
    virtual void WithOnStartFacebookLink(std::function<void()> onStart) = 0;
    virtual void WithOnFinishFacebookLink(std::function<void()> onFinish) = 0;
    virtual void WithFacebookBindChange(OnStatus onChange) = 0;
    virtual void WithPlacement(const std::string& placement) = 0;
};

}  // namespace Vandrel::Users

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Users::IFacebookService> FacebookService{"ServiceProvider.FacebookService"};
}
namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Users::IAccountStep> InitializeFacebook{"ActionsProvider.InitializeFacebook"};
inline constexpr Accessor<Users::IAccountStep> InitializeCrashlytics{"ActionsProvider.InitializeCrashlytics"};
}  // namespace Vandrel::ActionsProvider
