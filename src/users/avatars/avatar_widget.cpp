#include "avatars/avatar_widget.h"

#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "collectibles/switches.h"

namespace Vandrel::Users {

void AvatarWidget::Load(const std::string& userId) {
    _loading.Clear();
    ServiceProvider::ProfileService()
        ->Get(userId)
        .Do([this](const DisplayedProfile& profile) { Show(profile); })
        .TakeLast()
        .Where([this] { return _showUserEquippedFrame && _frameContainer && Switches::Collectibles(*ServiceProvider::GameSettings()); })
        .SelectMany([](const DisplayedProfile& profile) { return ServiceProvider::AvatarFrames()->Get(profile.EquippedFrameID, profile.UserId); })
        .Subscribe(_loading, [this](const Ref<SceneObject>& frame) { SetFrame(frame); });
}

void AvatarWidget::Show(const DisplayedProfile& profile) {
    if (_profileName) _profileName->SetValue(ShownName(profile.Name));
    if (_profilePicture) _profilePicture->SetPicture(profile.Picture);
}

void AvatarWidget::SetFrame(const Ref<SceneObject>& frame) {
    constexpr float share = 0.72f;  // so that the rim lies beneath the frame
    if (_unframed) _unframed->SetScale({share, share});
    _frameContainer->DestroyChildren();
    frame->SetParent(_frameContainer, Keep::LocalPlace);
}

}  // namespace Vandrel::Users
