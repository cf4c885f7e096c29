#pragma once

#include "engine/button.h"
#include "users/avatar.h"

namespace Vandrel {
class IGameSettingsService;
namespace Ads {
class IAdsProvider;
}
namespace Users {
class IUserAccountService;
}
}  // namespace Vandrel

namespace Vandrel::Ui {

class IOpenSettings;

struct MainHudParts {
    std::shared_ptr<IGameSettingsService> Settings;
    std::shared_ptr<Users::IUserAccountService> Account;
    std::shared_ptr<Ads::IAdsProvider> Ads;
    std::shared_ptr<IOpenSettings> OpenSettings;
};

// The strip over the home screen: the player, and the way to the settings. Coins and lives keep themselves up to date.
class MainHudView final : public Component {
public:
    void Provide(MainHudParts parts) { _parts = std::move(parts); }
    void OnEnabled() override;
    void OnDisabled() override { _shown.Clear(); }

private:
    void RefreshProfile();

    Ref<SceneObject> _avatar = Field("avatar", &_avatar);
    Ref<Button> _avatarButton = Field("avatarButton", &_avatarButton);
    Ref<Button> _settingsButton = Field("settings", &_settingsButton);
    Ref<Button> _plus = Field("plus", &_plus);  // beside the coins
    MainHudParts _parts;
    Disposer _shown;
};

}  // namespace Vandrel::Ui
