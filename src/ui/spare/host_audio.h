#pragma once

#include "board/spare/cartridge_host.h"
#include "foundation/accessor.h"

namespace Vandrel::Ui {

// A game mode's sounds. What it says is playing is what the mode has started, until it stops it all.
class HostAudio final : public Board::ICartridgeHostAudio {
public:
    explicit HostAudio(std::shared_ptr<Audio::IAudioContext> audioContext) : _audioContext(std::move(audioContext)) {}
    void PlayFx(const Audio::AudioClip& clip, float volume, float pitch) override {
        _audioContext->PlayFxSound(clip, volume, pitch);
        _isPlayingFx = true;
    }
    void PlayMusic(const Audio::AudioClip& clip, float volume) override {
        _music = _audioContext->PlayMusicSound(clip, volume, 0);
        _isPlayingMusic = true;
    }
    void StopMusic() override {
        if (_music) _music->Stop();
        _audioContext->PauseAllSounds();
        _isPlayingMusic = _isPlayingFx = false;
    }
    bool IsPlayingMusic() override { return _isPlayingMusic; }
    bool IsPlayingFx() override { return _isPlayingFx; }

private:
    std::shared_ptr<Audio::IAudioContext> _audioContext;
    Audio::SoundChannelPtr _music;
    bool _isPlayingMusic = false, _isPlayingFx = false;
};

}  // namespace Vandrel::Ui

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Board::ICartridgeHostAudio> HostAudio{"ServiceProvider.HostAudio"};
}
