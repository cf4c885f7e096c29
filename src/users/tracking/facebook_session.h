#pragma once

#include "users/facebook.h"

namespace Vandrel {
class IFeature;
}

// What the player allows also holds for the session with Facebook.
namespace Vandrel::Users {

class SetTrackingMode {
public:
    SetTrackingMode(std::shared_ptr<IIdfaService> tracking, std::shared_ptr<IFacebookService> facebook, std::shared_ptr<IFeature> feature)
        : _tracking(std::move(tracking)), _facebook(std::move(facebook)), _feature(std::move(feature)) {}
    void Execute() { _facebook->EnableTrackingMode(StatusFromIdfaAndToggle()); }

private:
    bool StatusFromIdfaAndToggle() const;
    std::shared_ptr<IIdfaService> _tracking;
    std::shared_ptr<IFacebookService> _facebook;
    std::shared_ptr<IFeature> _feature;
};

// Ends a session of the wrong kind. The player's account stays as it is.
class ValidateFacebookSessionWithIDFAStatus {
public:
    ValidateFacebookSessionWithIDFAStatus(std::shared_ptr<IUserAccountService> account, std::shared_ptr<IIdfaService> tracking,
                                          std::shared_ptr<IFacebookService> facebook, std::shared_ptr<INotifyEvent> notifyEvent,
                                          std::shared_ptr<IFeature> feature)
        : _account(std::move(account)), _tracking(std::move(tracking)), _facebook(std::move(facebook)), _notifyEvent(std::move(notifyEvent)),
          _feature(std::move(feature)) {}
    void Execute();

private:
    bool ShouldLogout() const;
    std::shared_ptr<IUserAccountService> _account;
    std::shared_ptr<IIdfaService> _tracking;
    std::shared_ptr<IFacebookService> _facebook;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<IFeature> _feature;
};

}  // namespace Vandrel::Users
