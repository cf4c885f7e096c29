#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "platform/users_service.h"
#include "signin/sign_in.h"
#include "users/profiles.h"

namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Users {

struct BindFacebookParts {
    std::shared_ptr<UsersService> Users;
    std::shared_ptr<IUserAccountService> Account;
    std::shared_ptr<IProfileService> Profiles;
    std::shared_ptr<ISignInProvider> Facebook;
    std::shared_ptr<IGameSettingsService> Settings;
};

// Offers to attach a Facebook identity to the account, or to remove it where there is another way in.
class BindFacebookView final : public Component, public IBindFacebookView {
public:
    void Provide(BindFacebookParts parts) { _parts = std::move(parts); }
    void WithOnStartFacebookLink(std::function<void()> onStart) override { _onStart = std::move(onStart); }
    void WithOnFinishFacebookLink(std::function<void()> onFinish) override { _onFinish = std::move(onFinish); }
    void WithFacebookBindChange(OnStatus onChange) override { _onChange = std::move(onChange); }
    void WithPlacement(const std::string& placement) override { _placement = placement; }

private:
    void OnEnabled() override;
    void OnDisabled() override { _changes.Clear(); }
    void RefreshFacebookButtonStatus();
    void Change(bool link, const Observable<User>& changed);
    void Report(bool link, bool success) const;

    Ref<Button> _link = Field("link", &_link);
    Ref<Button> _unlink = Field("unlink", &_unlink);
    Ref<Text> _errorMessage = Field("error", &_errorMessage, Ref<Text>());
    Ref<SceneObject> _bindFacebookText = Field("hint", &_bindFacebookText, Ref<SceneObject>());  // beside the link button

    BindFacebookParts _parts;
    std::function<void()> _onStart, _onFinish;
    OnStatus _onChange;
    std::string _placement;
    bool _busy = false;
    Disposer _changes;
};

}  // namespace Vandrel::Users
