#include "views/widgets/common.h"

#include "ads/ads_provider.h"
#include "audio/audio.h"
#include "engine/button.h"
#include "engine/object.h"

namespace Vandrel::Board {
namespace {

constexpr float Band = 6;  // world units from the middle; the screen has 5

}  // namespace

bool IsInVisibleBand(const Ref<SceneObject>& container) {
    const std::array<Vec2, 4> corners = container->WorldCorners();
    return corners[1].y >= -Band && corners[0].y <= Band;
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

void DisableGameObjectOnHide::OnCreated() {
    EveryUpdate().Subscribe(this, [this] {
        const bool visible = IsInVisibleBand(_container);
        if (Object()->ActiveSelf() != visible) Object()->SetActive(visible);
    });
}

void PlayButtonSoundOnClick::OnEnabled() {
    const Ref<Button> button = Object()->Get<Button>();
    button->SetSound("none");  // instead of the usual click
    button->Clicked().Subscribe(_clicks, [this] { Audio::PlaySfx(_soundClipId); });
}

void PlayDashboardMusicWhenAdsSpaceClosed::OnStarted() {
    ServiceProvider::AdsProvider()
        ->OnEvent(_spaceId)
        .Where([](const Ads::AdSpaceEvent& event) { return event.Is(Ads::AdSpaceEventType::Closed); })
        .Subscribe(this, [] { ServiceProvider::AudioContext()->PlayDashboardMusic(); });
}

PlaySoundWhenKeyAnimation::PlaySoundWhenKeyAnimation() {
    Operation("PlaySound", [this](const std::string&) { Audio::PlaySfx(_clipId, 0.8f); });
}

}  // namespace Vandrel::Board
