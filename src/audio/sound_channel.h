#pragma once

#include "audio/audio.h"
#include "engine/sound.h"
#include "streams/time.h"

namespace Vandrel::Audio {

// One of the pooled voices, on an object of its own that is active only while it is in use.
class SoundChannel final : public Component, public ISoundChannel {
public:
    void PlayAudioClip(const AudioClip& clip, Mixer::Group group, float volume, float pitch);
    void PlayLoopingAudioClip(const AudioClip& clip, Mixer::Group group, float volume, float progress);

    void Stop() override;
    void Pause() override;
    void Resume() override;
    void FadeIn(float seconds) override;
    void FadeOut(float seconds) override;  // then it stops
    void SetPitch(float pitch) override { _source->SetPitch(pitch); }
    void SetVolume(float volume) override;
    bool Available() const override { return !_source->Playing(); }

    void ComeBack(float seconds);  // from a pause, gliding up to its own volume

    bool InUse() const { return _source->Playing() || IsPaused(); }
    bool IsPaused() const { return _state == SoundChannelState::Pause; }
    const AudioClip& Clip() const { return _audioClip; }
    bool Looping() const { return _looping; }
    float ProgressTime() const { return _source->Position(); }

    void OnCreated() override;
    void OnUpdate() override;

private:
    enum class SoundChannelState { Normal, FadeIn, FadeOut, Pause };
    void Begin(const AudioClip& clip, Mixer::Group group, float volume, float pitch);
    void Fade(SoundChannelState state, float from, float to, float seconds);

    Ref<SoundSource> _source;
    AudioClip _audioClip;
    SoundChannelState _state = SoundChannelState::Normal;
    TimeSpan _since;    // of the fade
    float _volume = 1;  // when no fade is on
    float _fadeFrom = 0, _fadeTo = 0, _fadeTime = 0;
    bool _looping = false;
};

}  // namespace Vandrel::Audio
