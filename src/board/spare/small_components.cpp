#include "spare/small_components.h"

#include "ads/ads_provider.h"
#include "audio/audio.h"
#include "engine/application.h"
#include "engine/button.h"
#include "engine/scene.h"
#include "views/widgets/common.h"

namespace Vandrel::Board {

void AnimatorStartOffset::OnStarted() {
    if (!_startAnimationAtRandomTime) return;
    const std::string state = _animator->CurrentState();
    _animator->Play(state.substr(state.rfind('.') + 1), Random::Real(0, _maximumOffset));
}

void ImageFlipper::Modify(Mesh& mesh) {
    for (MeshCorner& corner : mesh.corners) corner.at = corner.at * Vec2{_horizontalFlip ? -1.0f : 1.0f, _verticalFlip ? -1.0f : 1.0f};
}

Vec2 InsideTile::GetAnchorPosition(const std::string& direction) const {
    for (const Ref<SceneObject>& anchor : _anchors)
        if (anchor->Name() == direction) return anchor->AnchoredPosition();
    throw std::out_of_range("no place named '" + direction + "' in this tile");
}

CategoryDataConfig::CategoryView CategoryDataConfig::GetCategoryViewFor(Trivia::QuestionCategory category) const {
    const std::size_t i = static_cast<std::size_t>(category) - 1;  // none: out of range
    return {_colors.at(i), _visitedColors.at(i), _icons.at(i), _gemIcons.at(i)};
}

bool ProxyBannerPlaceHolderBehaviour::Find() {
    if (!_placeholder) _placeholder = FindInScene<BannerPlaceHolderBehaviour>();
    return bool(_placeholder);
}

void DisableCanvasOnHide::OnCreated() {
    _watch = EveryUpdate().Subscribe(this, [this] {
        const bool visible = IsInVisibleBand(_container);
        if (_selfCanvas->Enabled() != visible) _selfCanvas->SetEnabled(visible);
    });
}

void DisableCanvasOnHide::CheatDisableInEditor() {
    _watch.Dispose();
    _selfCanvas->Object()->Remove(_selfCanvas);
}

void PlayButtonSoundOnClick::OnEnabled() {
    const Ref<Button> button = Object()->Get<Button>();
    button->SetSound("none");  // instead of the usual click
    button->Clicked().Subscribe(_clicks, [this] { Audio::PlaySfx(_soundClipId); });
}

void PlayDashboardMusicWhenAdsSpaceClosed::Provide(std::shared_ptr<Ads::IAdsProvider> ads, std::shared_ptr<Audio::IAudioContext> audio) {
    _ads = std::move(ads);
    _audio = std::move(audio);
}

void PlayDashboardMusicWhenAdsSpaceClosed::OnStarted() {
    _ads->OnEvent(_spaceId).Where([](const Ads::AdSpaceEvent& event) { return event.Is(Ads::AdSpaceEventType::Closed); }).Subscribe(this, [this] {
        _audio->PlayDashboardMusic();
    });
}

PlaySoundWhenKeyAnimation::PlaySoundWhenKeyAnimation() {
    Operation("PlaySound", [this](const std::string&) { Audio::PlaySfx(_clipId, 0.8f); });
}

}  // namespace Vandrel::Board
