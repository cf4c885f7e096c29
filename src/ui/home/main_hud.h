#pragma once

#include "engine/button.h"
#include "users/avatar.h"

namespace Vandrel::Ui {

// The strip over the home screen: the player, and the way to the settings. Coins and lives keep themselves up to date.
class MainHudView final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override { _shown.Clear(); }

private:
    void RefreshProfile();

    Ref<SceneObject> _avatar = Field("avatar", &_avatar);
    Ref<Button> _avatarButton = Field("avatarButton", &_avatarButton);
    Ref<Button> _settingsButton = Field("settings", &_settingsButton);
    Ref<Button> _plus = Field("plus", &_plus);  // beside the coins
    Disposer _shown;
};

}  // namespace Vandrel::Ui
