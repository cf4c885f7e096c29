#pragma once

#include "foundation/event.h"
#include "signin/sign_in.h"
#include "users/tracking.h"

namespace Vandrel::Users {

class PlatformFacebookService final : public IFacebookService {
public:
    explicit PlatformFacebookService(std::shared_ptr<ISignInProvider> facebook) : _facebook(std::move(facebook)) {}
    void LogOut() override { _facebook->SignOut(); }
    bool IsLoggedIn() override { return _facebook->IsSignedIn(); }
    bool IsTrackingModeLimited() override { return false; }  // sessions of that kind exist on other devices only
    void EnableTrackingMode(bool) override {}
    Observable<Unit> Login() override { return _facebook->SignIn({"public_profile", "email", "user_friends"}).AsUnit(); }

private:
    std::shared_ptr<ISignInProvider> _facebook;
};

// A system that doesn't ask lets apps track.
class PlatformIdfaService final : public IIdfaService {
public:
    explicit PlatformIdfaService(std::function<IDFAStatus()> status) : _status(std::move(status)) {}
    bool IsAuthorized() override { return _status() == IDFAStatus::Authorized || _status() == IDFAStatus::NotSupported; }

private:
    std::function<IDFAStatus()> _status;
};

class FacebookLogout final : public IAccountStep {
public:
    explicit FacebookLogout(std::shared_ptr<IFacebookService> facebook) : _facebook(std::move(facebook)) {}
    Observable<Unit> Execute() override {
        return Observable<Unit>::Start([facebook = _facebook] { facebook->LogOut(); });
    }

private:
    std::shared_ptr<IFacebookService> _facebook;
};

// There is nothing to start for a service that can't be reached. What the player allows is applied to the session then.
class InitializeFacebook final : public IAccountStep {
public:
    explicit InitializeFacebook(std::function<void()> applyTracking) : _applyTracking(std::move(applyTracking)) {}
    Observable<Unit> Execute() override { return Observable<Unit>::Start(_applyTracking).OrLog().DefaultIfEmpty(); }  // never stops the start

private:
    std::function<void()> _applyTracking;
};

// Reports a crash of the run before this one: a mark that is set here and taken away by an orderly end.
class InitializeCrashlytics final : public IAccountStep {
public:
    explicit InitializeCrashlytics(std::shared_ptr<INotifyEvent> notifyEvent) : _notifyEvent(std::move(notifyEvent)) {}
    Observable<Unit> Execute() override;

private:
    std::shared_ptr<INotifyEvent> _notifyEvent;
};

}  // namespace Vandrel::Users
