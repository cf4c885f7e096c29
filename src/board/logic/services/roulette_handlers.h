#pragma once

#include "localisation_audio_ui/audio.h"
#include "modes/roulette.h"

namespace Vandrel::Board {

// How the category wheel over the board is heard and felt.
class RouletteAudioHandler final : public Modes::Roulettes::IRouletteAudioHandler {
public:
    explicit RouletteAudioHandler(std::shared_ptr<Audio::IAudioContext> audio) : _audio(std::move(audio)) {}
    void PlayMusic() override { _audio->PlayDashboardMusic(); }
    void StopMusic() override { _audio->PauseAllSounds(); }
    void PlaySfx(const std::string& clipName, float volume, float pitch) override {
        _audio->PlayFxSound(Audio::AudioClipProvider::GetFxClip(clipName), volume, pitch);
    }

private:
    std::shared_ptr<Audio::IAudioContext> _audio;
};

class RouletteVibratorHandler final : public Modes::Roulettes::IRouletteVibratorHandler {
public:
    explicit RouletteVibratorHandler(std::function<void()> vibrate) : _vibrate(std::move(vibrate)) {}
    void VibrateTick() override { _vibrate(); }  // a short impact

private:
    std::function<void()> _vibrate;
};

}  // namespace Vandrel::Board
