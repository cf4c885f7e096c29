#pragma once

#include "users/facebook.h"

namespace Vandrel::Users {

// Who the player is at another service, with the proof that the platform asks for.
struct SocialIdentity {
    std::string Id, Token, Name, Email, PictureUrl;
    FacebookTrackingMode TrackingMode = FacebookTrackingMode::ENABLED;
};

struct SignInUnavailable : std::runtime_error {
    explicit SignInUnavailable(const std::string& provider) : std::runtime_error("Sign-in with " + provider + " isn't available here") {}
};
struct UserCanceledSignInException : std::runtime_error {
    UserCanceledSignInException() : std::runtime_error("User cancelled sign in") {}
};

// The sign-in of another service on this device. SignIn always ends: with an identity, UserCanceledSignInException or
// another error.
class ISignInProvider {
public:
    virtual ~ISignInProvider() = default;
    virtual Observable<SocialIdentity> SignIn(const std::vector<std::string>& permissions) = 0;
    virtual bool IsSignedIn() = 0;
    virtual void SignOut() = 0;
};

// The one for a service. None of SignInServices() can be reached from here, so it says so.
std::shared_ptr<ISignInProvider> SignInProviderOf(const std::string& service);

}  // namespace Vandrel::Users
