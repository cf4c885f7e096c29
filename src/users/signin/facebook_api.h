#pragma once

#include "engine/asset.h"
#include "foundation/event.h"
#include "users/facebook.h"
#include "users/facebook_events.h"

namespace Vandrel::Users {

class ScriptableWQOFacebookApi final : public ScriptableFacebookApi {
public:
    void Init(std::shared_ptr<IFacebookService> facebook, std::shared_ptr<IUserAccountService> account,
              std::shared_ptr<INotifyEvent> events) override {
        _facebook = std::move(facebook);
        _account = std::move(account);
        _events = std::move(events);
    }
    bool CanLogin() override { return !_facebook->IsLoggedIn() && _account->HasIdentityWithProvider(IdentityProviders::Facebook); }
    Observable<Unit> Login() override {
        return _facebook->Login().Do([events = _events] { events->Execute(std::make_shared<FacebookSdkLoggedInEvent>()); });
    }

private:
    std::shared_ptr<IFacebookService> _facebook;
    std::shared_ptr<IUserAccountService> _account;
    std::shared_ptr<INotifyEvent> _events;
};

class ScriptableStubFacebookApi final : public ScriptableFacebookApi {
public:
    void Init(std::shared_ptr<IFacebookService>, std::shared_ptr<IUserAccountService>, std::shared_ptr<INotifyEvent>) override {}
    bool CanLogin() override { return _canLogin; }
    Observable<Unit> Login() override { return Observable<Unit>::Empty(); }

private:
    bool _canLogin = Field("canLogin", &_canLogin, false);
};

}  // namespace Vandrel::Users
