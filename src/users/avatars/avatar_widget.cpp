#include "avatars/avatar_widget.h"

#include "backend/game_settings.h"
#include "collectibles/switches.h"

namespace Vandrel::Users {

// Whoever lies below an inactive object learns who it shows before it has its parts.
void AvatarWidget::Provide(AvatarParts parts) {
    _parts = std::move(parts);
    if (!_userId.empty()) Load(_userId);
}

void AvatarWidget::Load(const std::string& userId) {
    _userId = userId;
    if (!_parts.Profiles) return;
    _loading.Clear();
    _parts.Profiles->Get(userId)
        .Do([this](const DisplayedProfile& profile) { Show(profile); })
        .TakeLast()
        .Where([this] { return _showUserEquippedFrame && _frameContainer && Switches::Collectibles(*_parts.Settings); })
        .SelectMany([this](const DisplayedProfile& profile) { return _parts.Frames->Get(profile.EquippedFrameID, profile.UserId); })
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
