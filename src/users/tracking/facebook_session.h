/*
 * Two commands keep the Facebook session in line with the tracking permission. One sets the
 * tracking mode, the other logs out a session whose mode contradicts the permission and then
 * announces it. Both work on the same Facebook service, so where both run the validation comes
 * first: setting the mode changes the very flag it compares.
 */
#pragma once

#include "users/facebook.h"

namespace Vandrel {
class IGameSettingsService;
}

// What the player allows also holds for the session with Facebook.
namespace Vandrel::Users {

class SetTrackingMode {
public:
    SetTrackingMode(std::shared_ptr<IIdfaService> tracking, std::shared_ptr<IFacebookService> facebook,
                    std::shared_ptr<IGameSettingsService> settings)
        : _tracking(std::move(tracking)), _facebook(std::move(facebook)), _settings(std::move(settings)) {}
    // Passes true for full tracking and false for limited, and does so on each call, whatever the
    // mode was.
    void Execute() { _facebook->EnableTrackingMode(StatusFromIdfaAndToggle()); }

private:
    bool StatusFromIdfaAndToggle() const;
    std::shared_ptr<IIdfaService> _tracking;
    std::shared_ptr<IFacebookService> _facebook;
    std::shared_ptr<IGameSettingsService> _settings;
};

// Ends a session of the wrong kind. The player's account stays as it is.
class ValidateFacebookSessionWithIDFAStatus {
public:
    ValidateFacebookSessionWithIDFAStatus(std::shared_ptr<IUserAccountService> account, std::shared_ptr<IIdfaService> tracking,
                                          std::shared_ptr<IFacebookService> facebook, std::shared_ptr<INotifyEvent> notifyEvent,
                                          std::shared_ptr<IGameSettingsService> settings)
        : _account(std::move(account)), _tracking(std::move(tracking)), _facebook(std::move(facebook)), _notifyEvent(std::move(notifyEvent)),
          _settings(std::move(settings)) {}
    // Can be repeated: once the service reports the session as logged out, further calls neither
    // log out nor notify.
    void Execute();

private:
    bool ShouldLogout() const;
    std::shared_ptr<IUserAccountService> _account;
    std::shared_ptr<IIdfaService> _tracking;
    std::shared_ptr<IFacebookService> _facebook;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<IGameSettingsService> _settings;
};

}  // namespace Vandrel::Users
