#pragma once

#include "engine/component.h"
#include "foundation/accessor.h"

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
    SoundChannelPtr PlaySfx(const std::string& clipId, float volume = 1, float pitch = 1);  // of clip_names.h
    virtual SoundChannelPtr PlayFxSound(const AudioClip& clip, float volume = 1, float pitch = 1) = 0;
    virtual SoundChannelPtr PlayTempleTrialFxSound(const std::string& clipId, float volume = 1, float pitch = 1) = 0;
    virtual SoundChannelPtr PlayLoopeableFxSound(const AudioClip& clip, float volume = 1) = 0;  // until it is stopped
    virtual void PauseMusic() = 0;                                                              // until ResumeMusic or PlayDashboardMusic
    virtual void PauseAllSounds() = 0;                                                          // the same, and effects end
    virtual void ResumeMusic() = 0;                                                             // what was paused last, unless other music plays
    virtual void StopSFXs() = 0;
    virtual void PlayDashboardMusic() = 0;
    // Loops beside whatever plays already: stop that first.
    virtual SoundChannelPtr PlayMusicSound(const AudioClip& clip, float volume = 1, float progress = 0) = 0;
    virtual void LoadDashboardMusic(const std::string& clipName) = 0;
    virtual SoundChannelPtr PlayTempleTrialMusic(const std::string& clipId, float volume = 1, float pitch = 1) = 0;
    virtual void StopAllSounds() = 0;

    // Volumes go from 0 to 1 in equal steps of decibels: half is nearly silent.
    virtual float MusicVolume() = 0;  // the player's
    // For a while: never louder than the player wants it, never stored, and over with the next music. Under an effect
    // longer than a second the music goes down by itself.
    virtual void SetMusicVolume(float volume) = 0;
    virtual float FXVolume() = 0;
    // What the player chose in the settings; kept for the next start.
    virtual void ChooseMusicVolume(float volume) = 0;
    virtual void ChooseFXVolume(float volume) = 0;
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

inline SoundChannelPtr IAudioContext::PlaySfx(const std::string& clipId, float volume, float pitch) {
    return PlayFxSound(AudioClipProvider::GetFxClip(clipId), volume, pitch);
}

// From now on every button and toggle is heard when it's clicked. A button's `sound` is the name of an effect, or
// "none" where code plays one of its own.
void PlayClickSounds();

}  // namespace Vandrel::Audio

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Audio::IAudioContext> AudioContext{"ServiceProvider.AudioContext"};
}

namespace Vandrel::Audio {
// For widgets, which templates make and nobody hands anything; others play it by the context that they were handed.
inline SoundChannelPtr PlaySfx(const AudioClip& clip, float volume = 1, float pitch = 1) {
    return ServiceProvider::AudioContext()->PlayFxSound(clip, volume, pitch);
}
inline SoundChannelPtr PlaySfx(const std::string& clipId, float volume = 1, float pitch = 1) {
    return PlaySfx(AudioClipProvider::GetFxClip(clipId), volume, pitch);
}
}  // namespace Vandrel::Audio
