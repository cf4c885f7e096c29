#pragma once

#include "engine/component.h"
#include "shell/accessor.h"

namespace Vandrel::Audio {

// A clip by its resource path; empty: none.
struct AudioClip {
    std::string path;
    explicit operator bool() const { return !path.empty(); }
    bool operator==(const AudioClip&) const = default;
};

// A voice that a sound was given; whoever has it may stop, fade or tune it.
class ISoundChannel {
public:
    virtual ~ISoundChannel() = default;
    virtual void Stop() = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
    virtual void FadeIn(float seconds) = 0;
    virtual void FadeOut(float seconds) = 0;
    virtual void SetPitch(float pitch) = 0;
    virtual void SetVolume(float volume) = 0;
    virtual bool Available() const = 0;
};
using SoundChannelPtr = Ref<ISoundChannel>;

class IAudioContext {
public:
    virtual ~IAudioContext() = default;
    virtual SoundChannelPtr PlayFxSound(const AudioClip& clip, float volume = 1, float pitch = 1) = 0;
    virtual SoundChannelPtr PlayTempleTrialFxSound(const std::string& clipId, float volume = 1, float pitch = 1) = 0;
    virtual SoundChannelPtr PlayLoopeableFxSound(const AudioClip& clip, float volume = 1) = 0;
    virtual void PauseAllSounds() = 0;
    virtual void StopSFXs() = 0;
    virtual void PlayDashboardMusic() = 0;
    virtual SoundChannelPtr PlayMusicSound(const AudioClip& clip, float volume = 1, float progress = 0) = 0;
    virtual void LoadDashboardMusic(const std::string& clipName) = 0;
    virtual SoundChannelPtr PlayTempleTrialMusic(const std::string& clipId, float volume = 1, float pitch = 1) = 0;
    virtual void StopAllSounds() = 0;
    virtual float MusicVolume() = 0;
    virtual void SetMusicVolume(float volume) = 0;
};

class AudioClipProvider {
public:
    static AudioClip GetFxClip(const std::string& clipId, bool cacheAudioClip = false);
    static AudioClip GetTempleTrialFxClip(const std::string& clipId, bool cacheAudioClip = false);
    static AudioClip GetMusicClip(const std::string& clipId);
    static AudioClip GetTempleTrialMusic(const std::string& clipId);
    static AudioClip GetClip(const std::string& path);
    static void ClearSFXCache();
};

}  // namespace Vandrel::Audio

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Audio::IAudioContext> AudioContext{"ServiceProvider.AudioContext"};
}
