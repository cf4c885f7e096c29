#pragma once

#include "audio/audio_context.h"

namespace Vandrel::Audio {

// Plays nothing. A test overrides what it listens for.
struct Silence : IAudioContext {
    using Channel = SoundChannelPtr;
    Channel PlayFxSound(const AudioClip&, float, float) override { return {}; }
    Channel PlayTempleTrialFxSound(const std::string&, float, float) override { return {}; }
    Channel PlayLoopeableFxSound(const AudioClip&, float) override { return {}; }
    void PauseAllSounds() override {}
    void PauseMusic() override {}
    void ResumeMusic() override {}
    void StopSFXs() override {}
    void PlayDashboardMusic() override {}
    Channel PlayMusicSound(const AudioClip&, float, float) override { return {}; }
    void LoadDashboardMusic(const std::string&) override {}
    Channel PlayTempleTrialMusic(const std::string&, float, float) override { return {}; }
    void StopAllSounds() override {}
    float MusicVolume() override { return 1; }
    void SetMusicVolume(float) override {}
    float FXVolume() override { return 1; }
    void ChooseMusicVolume(float) override {}
    void ChooseFXVolume(float) override {}
};

}  // namespace Vandrel::Audio
