/*
 * Compares the tracking permission with the mode of the Facebook session, to choose the next mode
 * or to end a session that no longer fits.
 */
#include "tracking/facebook_session.h"

#include "backend/game_settings.h"
#include "foundation/event.h"
#include "users/facebook_events.h"

namespace Vandrel::Users {

// Limited only if permission is missing and the setting is on.
bool SetTrackingMode::StatusFromIdfaAndToggle() const { return _tracking->IsAuthorized() || !_settings->GetBool("facebook_limited_login", false); }

bool ValidateFacebookSessionWithIDFAStatus::ShouldLogout() const {
    // Equal flags are the mismatch: permission with a limited session, or no permission with a
    // full one.
    return _settings->GetBool("idfa_facebook_force_logout", false) && !_account->GetUserId().IsEmpty() &&
           _account->HasIdentityWithProvider(IdentityProviders::Facebook) && _facebook->IsLoggedIn() &&
           _tracking->IsAuthorized() == _facebook->IsTrackingModeLimited();
}

void ValidateFacebookSessionWithIDFAStatus::Execute() {
    if (!ShouldLogout()) return;
    _facebook->LogOut();
    _notifyEvent->Execute(std::make_shared<FacebookSdkLoggedOutEvent>());
}

}  // namespace Vandrel::Users
