#pragma once

#include "engine/graphics.h"
#include "users/avatar.h"

namespace Vandrel::Users {

class AvatarWidget final : public Component, public IAvatarWidget {
public:
    void Load(const std::string& userId) override;
    void ShowUserEquippedFrame(bool show) override { _showUserEquippedFrame = show; }

private:
    void Show(const DisplayedProfile& profile);
    void SetFrame(const Ref<SceneObject>& frame);

    Ref<Text> _profileName = Field("name", &_profileName, Ref<Text>());
    Ref<Image> _profilePicture = Field("picture", &_profilePicture, Ref<Image>());
    Ref<SceneObject> _unframed = Field("unframed", &_unframed, Ref<SceneObject>());  // picture and its plain rim, which a frame hides
    Ref<SceneObject> _frameContainer = Field("frame", &_frameContainer, Ref<SceneObject>());
    bool _showUserEquippedFrame = Field("showFrame", &_showUserEquippedFrame, true);
    Disposer _loading;  // a later Load takes over
};

}  // namespace Vandrel::Users
