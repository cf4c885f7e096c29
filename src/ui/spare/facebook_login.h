#pragma once

#include "engine/button.h"
#include "users/facebook.h"

namespace Vandrel::Ui {

// For the owner of a Facebook account who isn't signed in there on this device; hidden for all others.
class FacebookLoginWidget final : public Component {
public:
    void Provide(std::shared_ptr<Users::IFacebookService> facebook, std::shared_ptr<Users::IUserAccountService> account,
                 std::shared_ptr<INotifyEvent> events) {
        _facebookAPI->Init(std::move(facebook), std::move(account), std::move(events));
    }
    void OnEnabled() override;

private:
    void Show();
    Ref<Button> _fbLoginButton = Field("button", &_fbLoginButton);  // below this object, or it could never come back
    std::shared_ptr<Users::ScriptableFacebookApi> _facebookAPI = Field("api", &_facebookAPI);
    Disposer _shown;
};

}  // namespace Vandrel::Ui
