#include "sound_channel.h"

#include "engine/object.h"
#include "streams/scheduler.h"

namespace Vandrel::Audio {

void SoundChannel::OnCreated() { _source = Object()->Add<SoundSource>(); }

void SoundChannel::Begin(const AudioClip& clip, Mixer::Group group, float volume, float pitch) {
    Object()->SetActive(true);
    _source->Stop();
    _source->SetGroup(group);
    SetVolume(volume);
    _source->SetPitch(pitch);
    _audioClip = clip;
    _state = SoundChannelState::Normal;
}

void SoundChannel::PlayAudioClip(const AudioClip& clip, Mixer::Group group, float volume, float pitch) {
    Begin(clip, group, volume, pitch);
    _source->SetLooping(_looping = false);
    if (clip) _source->PlayOnce(clip.path);
}

void SoundChannel::PlayLoopingAudioClip(const AudioClip& clip, Mixer::Group group, float volume, float progress) {
    Begin(clip, group, volume, 1);
    _source->SetLooping(_looping = true);
    _source->SetClip(clip.path);
    _source->SetPosition(progress);
    _source->Play();
}

void SoundChannel::Stop() {
    _audioClip = {};
    _state = SoundChannelState::Normal;
    _source->Stop();
    _source->SetClip("");
    Object()->SetActive(false);
}

void SoundChannel::Pause() {
    _state = SoundChannelState::Pause;
    _source->Pause();
}

void SoundChannel::Resume() {
    _state = SoundChannelState::Normal;
    _source->Resume();
}

void SoundChannel::ComeBack(float seconds) {
    Resume();
    Fade(SoundChannelState::FadeIn, 0, _volume, seconds);
    _source->SetVolume(0);
}

void SoundChannel::SetVolume(float volume) {
    _volume = volume;
    _source->SetVolume(volume);
}

void SoundChannel::Fade(SoundChannelState state, float from, float to, float seconds) {
    _state = state;
    _since = Clock::Now();
    _fadeFrom = from, _fadeTo = to, _fadeTime = seconds;
}
void SoundChannel::FadeOut(float seconds) { Fade(SoundChannelState::FadeOut, _source->Volume(), 0, seconds); }
void SoundChannel::FadeIn(float seconds) {
    _volume = 1;
    Fade(SoundChannelState::FadeIn, 0, 1, seconds);
    _source->SetVolume(0);
}

void SoundChannel::OnUpdate() {
    if (InUse()) {
        if (_state != SoundChannelState::FadeIn && _state != SoundChannelState::FadeOut) return;
        const float passed = float((Clock::Now() - _since).TotalSeconds());
        const float part = _fadeTime > 0 ? std::min(passed / _fadeTime, 1.0f) : 1;
        _source->SetVolume(_fadeFrom + (_fadeTo - _fadeFrom) * part);
        if (part < 1) return;
        if (_state == SoundChannelState::FadeIn) _state = SoundChannelState::Normal;
        else Stop();
    } else {
        Stop();
    }
}

}  // namespace Vandrel::Audio
