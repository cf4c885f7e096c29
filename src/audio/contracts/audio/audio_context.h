#pragma once

#include "audio/audio.h"
#include "engine/sound.h"
#include "streams/lifetime.h"

namespace Vandrel::Audio {

class SoundChannel;

// The game's one place for music and effects. Its channels are scene objects, made when they are first needed.
class AudioContext final : public IAudioContext {
public:
    AudioContext();
    ~AudioContext() override;

    void Initialize();  // its first channels, and the player's volumes
    SoundChannelPtr PlayFxSound(const AudioClip& clip, float volume = 1, float pitch = 1) override;
    SoundChannelPtr PlayTempleTrialFxSound(const std::string& clipId, float volume = 1, float pitch = 1) override;
    SoundChannelPtr PlayLoopeableFxSound(const AudioClip& clip, float volume = 1) override;
    void PauseMusic() override;
    void PauseAllSounds() override;
    void ResumeMusic() override;
    void StopSFXs() override;
    void PlayDashboardMusic() override;
    SoundChannelPtr PlayMusicSound(const AudioClip& clip, float volume = 1, float progress = 0) override;
    void LoadDashboardMusic(const std::string& clipName) override;
    SoundChannelPtr PlayTempleTrialMusic(const std::string& clipId, float volume = 1, float pitch = 1) override;
    void StopAllSounds() override;
    float MusicVolume() override;
    void SetMusicVolume(float volume) override;
    float FXVolume() override;
    void ChooseMusicVolume(float volume) override;
    void ChooseFXVolume(float volume) override;

    static float MasterVolume() { return DbAttenuationToVolume(Mixer::Volume(Mixer::Group::Master)); }
    static void SetMasterVolume(float volume) { Mixer::SetVolume(Mixer::Group::Master, VolumeToDbAttenuation(volume)); }  // never stored
    static float DbAttenuationToVolume(float decibels);
    static float VolumeToDbAttenuation(float volume);

private:
    using Channels = std::vector<Ref<SoundChannel>>;
    void EnsureChannels();
    Ref<SoundChannel> NewChannel(Channels& all, const char* prefix);
    Ref<SoundChannel> FreeChannel(Channels& all, const char* prefix);
    void StopMusic();
    void TuneMusic(float seconds);

    Ref<SceneObject> _object;
    Channels _fxChannels, _musicChannels;
    std::vector<Channels> _paused;  // what was silenced together, the latest last
    std::string _currentThemePath;
    Ref<SoundChannel> _theme;
    float _musicForNow = 1;  // what SetMusicVolume asked for
    float _duck = 0;         // decibels, gliding
    Lifetime _life;
};

}  // namespace Vandrel::Audio
