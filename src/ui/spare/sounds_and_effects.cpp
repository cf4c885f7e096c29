#include "spare/sounds_and_effects.h"

#include "audio/audio.h"
#include "engine/button.h"
#include "engine/scene.h"
#include "streams/scheduler.h"

namespace Vandrel::Ui {

void ButtonAudioFeedback::OnStarted() {
    const Ref<Button> button = Object()->Get<Button>();
    button->SetSound("none");
    button->Clicked().Subscribe(*this, [this] { Audio::PlaySfx(_audioClip, _volume, _pitch); });
}

void PopupAudioFeedback::OnEnabled() {
    Timer(TimeSpan::FromSeconds(_inDelayInSeconds)).Subscribe(*this, [this] { Play(_clipIn); });
}

void PopupAudioFeedback::Play(const std::string& clip) const {
    if (_enabled && !clip.empty()) Audio::PlaySfx(clip, _volume, _pitch);
}

SimpleVfx::SimpleVfx() {
    Operation("Show", [this](const std::string&) { Show(); });
    Operation("Hide", [this](const std::string&) { Hide(); });
}

void SimpleVfx::Init() {
    if (!_instance) _instance = Instantiate(_vfxPrefab, Object());
}

void SimpleVfx::OnEnabled() { _autoplay ? Show() : Hide(); }

void SimpleVfx::OnDisabled() {
    if (_instance) _instance->SetActive(false);
}

void SimpleVfx::Show() {
    Hide();
    _instance->SetActive(true);
}

void SimpleVfx::Hide() {
    Init();
    _instance->SetActive(false);
}

void ParticlesPlayer::AddChild(const Ref<SceneObject>& child, Vec2 position) {
    child->SetParent(_renderCamera, Keep::LocalPlace);
    child->SetLocalPosition(position);
}

void ParticlesPlayer::ClearAndStopRendering() {
    _renderCamera->SetActive(false);
    _renderCamera->DestroyChildren();
}

}  // namespace Vandrel::Ui
