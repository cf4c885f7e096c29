#include "audio/audio.h"
#include "audio/clip_names.h"
#include "engine/button.h"
#include "engine/toggle.h"

namespace Vandrel::Audio {

namespace {
constexpr float ClickVolume = 0.5f;

void Play(const std::string& sound) {
    if (sound == "none") return;
    const std::string name = sound.empty() ? ClipNames::BUTTON_GENERIC_SFX : sound;
    const AudioClip clip = name.find('/') == name.npos ? AudioClipProvider::GetFxClip(name, true) : AudioClipProvider::GetClip(name);
    PlaySfx(clip, ClickVolume);
}
}  // namespace

void PlayClickSounds() {
    static bool playing = false;
    if (std::exchange(playing, true)) return;
    // After the click's own handlers, since many of them silence what sounds.
    Button::AnyClicked()
        .Select([](const Ref<Button>& button) { return button->Sound(); })
        .Merge(Toggle::AnyClicked().Select([](const Ref<Toggle>& toggle) { return toggle->Sound(); }))
        .ObserveOnMainThread()
        .Subscribe(ForTheProcess, Play);
}

}  // namespace Vandrel::Audio
