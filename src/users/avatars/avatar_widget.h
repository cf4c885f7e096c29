#pragma once

#include "engine/graphics.h"
#include "users/avatar.h"

namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Users {

struct AvatarParts {
    std::shared_ptr<IProfileService> Profiles;
    std::shared_ptr<IAvatarFrames> Frames;
    std::shared_ptr<IGameSettingsService> Settings;
};

class AvatarWidget final : public Component, public IAvatarWidget {
public:
    void Provide(AvatarParts parts);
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
    AvatarParts _parts;
    std::string _userId;
    Disposer _loading;  // a later Load takes over
};

}  // namespace Vandrel::Users
