#pragma once

#include "login/login_screen.h"
#include "streams/lifetime.h"

namespace Vandrel {
class IGameSettingsService;
class ILocalPlayerPrefs;
class INotifyEvent;
class IUserPlayerPrefs;
namespace Analytics {
class IEventTagger;
class IUserPropertiesRepository;
}  // namespace Analytics
namespace Shell {
class IErrorPopupProvider;
}
}  // namespace Vandrel

namespace Vandrel::Users {

// Says which ways in there are, and what a login leads to.
class LoginViewPresenter {
public:
    struct Services {
        std::shared_ptr<INotifyEvent> notifyEvent;
        std::shared_ptr<Analytics::IEventTagger> eventTagger;
        std::shared_ptr<Analytics::IUserPropertiesRepository> userProperties;
        std::shared_ptr<ILoggedUserInfoRepository> loggedUserInfo;
        std::shared_ptr<Shell::IErrorPopupProvider> errorPopups;
        std::shared_ptr<IUserPlayerPrefs> userPrefs;
        std::shared_ptr<ILocalPlayerPrefs> devicePrefs;
        std::shared_ptr<IGameSettingsService> settings;
        std::function<Observable<std::string>()> knownGuest;  // the address of one whose journey can go on; else empty
        std::function<Observable<bool>()> mayBeginAnew;       // asks the player
    };
    LoginViewPresenter(Ref<LoginScreen> view, Services services) : _view(std::move(view)), _with(std::move(services)) {}

    void OnViewStarts();
    std::string LastEmail() const;  // with which somebody logged in on this device; empty: none
    void OnContinueAsGuest();
    void OnLoginSuccessful(const std::string& identityProvider, const User& user);
    void OnLoginError(const std::string& identityProvider, std::exception_ptr error);

private:
    std::string NewGuest() const;

    Ref<LoginScreen> _view;
    Services _with;
    bool _asking = false;
    Lifetime _life;
};

}  // namespace Vandrel::Users
