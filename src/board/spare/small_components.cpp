#include "spare/small_components.h"

#include "ads/ads_provider.h"
#include "audio/audio.h"
#include "engine/application.h"
#include "engine/button.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "foundation/numbers.h"
#include "views/widgets/common.h"

namespace Vandrel::Board {

void AnimatorStartOffset::OnStarted() {
    if (!_startAnimationAtRandomTime) return;
    const std::string state = _animator->CurrentState();
    _animator->Play(state.substr(state.rfind('.') + 1), Random::Real(0, _maximumOffset));
}

void AnimationStartOffset::OnStarted() {
    if (_startAnimationAtRandomTime) _animation->SetTime(Random::Real(0, _maximumOffset));
}

void ImageFlipper::Modify(Mesh& mesh) {
    for (MeshCorner& corner : mesh.corners) corner.at = corner.at * Vec2{_horizontalFlip ? -1.0f : 1.0f, _verticalFlip ? -1.0f : 1.0f};
}

UIWhiteFlashProxy::UIWhiteFlashProxy() {
    Operation("SetWhiteFlash", [this](const std::string& amount) { _whiteFlash = float(ParseDouble(amount).ValueOr(0)); });
}
void UIWhiteFlashProxy::OnStarted() {
    _graphic = Object()->Get<Graphic>();
    if (!_graphic) Log(Severity::Error, "nothing is drawn that could light up: " + Object()->Name());
}
void UIWhiteFlashProxy::OnUpdate() {
    if (_graphic) _graphic->SetFlash(_whiteFlash);
}

void ParticleSystemAutoDisable::OnEnabled() {
    _particles.clear();
    if (Object()->Get<Particles>()) _particles = Object()->AllInChildren<Particles>();
}
void ParticleSystemAutoDisable::OnUpdate() {
    const bool alive = std::any_of(_particles.begin(), _particles.end(), [](const Ref<Particles>& one) { return one && one->Alive(); });
    if (!_particles.empty() && !alive) Object()->SetActive(false);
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
