/*
 * Declares the presenter that stands between the settings popup and the services behind it. The
 * public methods take what the player does, and the presenter answers through its reference to the
 * view. Questions and requests finish later, in callbacks that use this object's members, so their
 * subscriptions hang on its lifetime member.
 */
#pragma once

#include "streams/lifetime.h"
#include "streams/subject.h"

namespace Vandrel {
class INotifyEvent;
namespace Audio {
class IAudioContext;
}
namespace Device {
class IOpenSupport;
}
namespace Shell {
class IErrorPopupProvider;
class ILogoutProfile;
class INavigateToLogin;
}  // namespace Shell
namespace Users {
class IUserAccountService;
}
}  // namespace Vandrel

namespace Vandrel::Ui {

class ILoadingSpinner;
class IMessagePopup;
class SettingsProfilePopupView;

// What the settings change: volumes, the password, and who plays.
class SettingsProfilePopupViewPresenter {
public:
    struct Services {
        std::shared_ptr<INotifyEvent> notifyEvent;
        std::shared_ptr<Audio::IAudioContext> audio;
        std::shared_ptr<Users::IUserAccountService> account;
        std::shared_ptr<Shell::ILogoutProfile> logout;
        std::shared_ptr<Shell::INavigateToLogin> navigateToLogin;
        std::shared_ptr<Shell::IErrorPopupProvider> errorPopups;
        std::shared_ptr<IMessagePopup> messages;
        std::shared_ptr<ILoadingSpinner> spinner;
        std::shared_ptr<Device::IOpenSupport> openSupport;
    };
    SettingsProfilePopupViewPresenter(SettingsProfilePopupView& view, Services services);

    void OnStart();
    void OnToggleMusicVolume(bool on);
    void OnToggleFxVolume(bool on);
    void OnSupportButton();
    void ChangePassword(const std::string& password, const std::string& confirmation);
    void ExitPopup();
    void OnClosePressed();

private:
    void AskWhetherToLeave();
    void OnLogoutPressed();
    void OnSwitch(const char* button, bool on);

    // Not owned: the view has to outlive this object.
    SettingsProfilePopupView& _view;
    Services _services;
    // _leaving covers closing and logging out, so that one excludes the other; _saving covers a
    // password change under way.
    bool _leaving = false, _saving = false;
    Subject<Unit> _logoutAgain;  // what a popup keeps that may outlive this one
    // Declared last, so it is destroyed before the members that subscribed callbacks use.
    Lifetime _life;
};

}  // namespace Vandrel::Ui
