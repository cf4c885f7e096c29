#include "audio/audio_context.h"

#include "engine/object.h"
#include "engine/preferences.h"
#include "sound_channel.h"
#include "streams/observable.h"

namespace Vandrel::Audio {

namespace {
constexpr int FxChannelsCount = 10, MusicChannelsCount = 2;
constexpr float Silent = -80;                        // decibels
constexpr float LongEffect = 1, ComesBackIn = 0.5f;  // seconds
constexpr float DuckedBy = -10, DuckingSpeed = 40;   // decibels, and decibels a second
constexpr const char* MusicFolder = "Audio/Music/";
constexpr const char* MusicPreference = "musicVolume";
constexpr const char* FxPreference = "fxVolume";

float Stored(const char* preference) { return std::clamp(Preferences::GetFloat(preference, 1), 0.0f, 1.0f); }
void Store(const char* preference, float volume) {
    Preferences::SetFloat(preference, volume);
    Preferences::Save();
}
}  // namespace

AudioContext::AudioContext() : _currentThemePath("Audio/Music/Main_theme_MSC") {}
AudioContext::~AudioContext() = default;

float AudioContext::VolumeToDbAttenuation(float volume) { return Silent - Silent * std::clamp(volume, 0.0f, 1.0f); }
float AudioContext::DbAttenuationToVolume(float decibels) { return std::clamp((decibels - Silent) / -Silent, 0.0f, 1.0f); }

void AudioContext::Initialize() { EnsureChannels(); }

void AudioContext::EnsureChannels() {
    if (_object) return;
    _object = SceneObject::Create("AudioContext");
    _fxChannels.clear();
    _musicChannels.clear();
    _paused.clear();
    for (int i = 0; i < MusicChannelsCount; ++i) NewChannel(_musicChannels, "Music-");
    for (int i = 0; i < FxChannelsCount; ++i) NewChannel(_fxChannels, "Fx-");
    Mixer::SetVolume(Mixer::Group::Master, 0);
    Mixer::SetVolume(Mixer::Group::Effects, VolumeToDbAttenuation(Stored(FxPreference)));
    _musicForNow = 1;
    _duck = 0;
    TuneMusic(0);
    EveryUpdate().BoundTo(_life).Subscribe(_object, [this](TimeSpan passed) { TuneMusic(float(passed.TotalSeconds())); });
}

Ref<SoundChannel> AudioContext::NewChannel(Channels& all, const char* prefix) {
    const Ref<SceneObject> object = SceneObject::Create(prefix + std::to_string(all.size()), _object);
    all.push_back(object->Add<SoundChannel>());
    object->SetActive(false);
    return all.back();
}

Ref<SoundChannel> AudioContext::FreeChannel(Channels& all, const char* prefix) {
    EnsureChannels();
    const auto free = std::find_if(all.begin(), all.end(), [](const Ref<SoundChannel>& channel) { return !channel->InUse(); });
    return free == all.end() ? NewChannel(all, prefix) : *free;
}

// The player's volume, or less while somebody asks for it or a long effect sounds.
void AudioContext::TuneMusic(float seconds) {
    const bool longEffect = std::any_of(_fxChannels.begin(), _fxChannels.end(), [](const Ref<SoundChannel>& channel) {
        return !channel->Available() && !channel->Looping() && SoundSource::Length(channel->Clip().path) > LongEffect;
    });
    const float step = DuckingSpeed * seconds;
    _duck = std::clamp(longEffect ? DuckedBy : 0.0f, _duck - step, _duck + step);
    const float wanted = VolumeToDbAttenuation(std::min(MusicVolume(), _musicForNow));
    const float decibels = wanted <= Silent ? Silent : std::max(wanted + _duck, Silent);
    if (Mixer::Volume(Mixer::Group::Music) != decibels) Mixer::SetVolume(Mixer::Group::Music, decibels);
}

float AudioContext::MusicVolume() { return Stored(MusicPreference); }
float AudioContext::FXVolume() { return Stored(FxPreference); }
void AudioContext::SetMusicVolume(float volume) {
    _musicForNow = volume;
    TuneMusic(0);
}
void AudioContext::ChooseMusicVolume(float volume) {
    Store(MusicPreference, volume);
    _musicForNow = 1;
    TuneMusic(0);
}
void AudioContext::ChooseFXVolume(float volume) {
    Store(FxPreference, volume);
    Mixer::SetVolume(Mixer::Group::Effects, VolumeToDbAttenuation(volume));
}

SoundChannelPtr AudioContext::PlayFxSound(const AudioClip& clip, float volume, float pitch) {
    const Ref<SoundChannel> channel = FreeChannel(_fxChannels, "Fx-");
    channel->PlayAudioClip(clip, Mixer::Group::Effects, volume, pitch);
    return channel;
}
SoundChannelPtr AudioContext::PlayTempleTrialFxSound(const std::string& clipId, float volume, float pitch) {
    return PlayFxSound(AudioClipProvider::GetTempleTrialFxClip(clipId), volume, pitch);
}
SoundChannelPtr AudioContext::PlayLoopeableFxSound(const AudioClip& clip, float volume) {
    const Ref<SoundChannel> channel = FreeChannel(_fxChannels, "Fx-");
    channel->PlayLoopingAudioClip(clip, Mixer::Group::Effects, volume, 0);
    return channel;
}
SoundChannelPtr AudioContext::PlayMusicSound(const AudioClip& clip, float volume, float progress) {
    const Ref<SoundChannel> channel = FreeChannel(_musicChannels, "Music-");
    SetMusicVolume(1);
    channel->PlayLoopingAudioClip(clip, Mixer::Group::Music, volume, progress);
    return channel;
}
SoundChannelPtr AudioContext::PlayTempleTrialMusic(const std::string& clipId, float volume, float) {
    return PlayMusicSound(AudioClipProvider::GetTempleTrialMusic(clipId), volume, 1);
}

void AudioContext::StopSFXs() {
    EnsureChannels();
    for (const Ref<SoundChannel>& channel : _fxChannels) channel->Stop();
}
void AudioContext::StopMusic() {
    EnsureChannels();
    _theme = {};
    for (const Ref<SoundChannel>& channel : _musicChannels) channel->Stop();
}
void AudioContext::StopAllSounds() {
    StopSFXs();
    StopMusic();
}
void AudioContext::PauseAllSounds() {
    StopSFXs();
    PauseMusic();
}
void AudioContext::PauseMusic() {
    EnsureChannels();
    Channels playing;
    for (const Ref<SoundChannel>& channel : _musicChannels)
        if (channel->InUse() && !channel->IsPaused()) playing.push_back(channel);
    for (const Ref<SoundChannel>& channel : playing) channel->Pause();
    if (!playing.empty()) _paused.push_back(playing);
}
// A video over a question gives back the question's music, and the question at its end the board's.
void AudioContext::ResumeMusic() {
    if (!_object) return;
    const auto sounds = [](const Ref<SoundChannel>& channel) { return channel->InUse() && !channel->IsPaused(); };
    while (!_paused.empty() && std::none_of(_musicChannels.begin(), _musicChannels.end(), sounds)) {
        for (const Ref<SoundChannel>& channel : _paused.back())
            if (channel->IsPaused()) channel->ComeBack(ComesBackIn);
        _paused.pop_back();
    }
}

void AudioContext::LoadDashboardMusic(const std::string& clipName) {
    const std::string path = MusicFolder + clipName;
    if (path == _currentThemePath) return;
    if (_theme && _theme->Clip().path == _currentThemePath) _theme->Stop();  // also when it's paused: nobody wants it back
    _currentThemePath = path;
    PlayDashboardMusic();
}

void AudioContext::PlayDashboardMusic() {
    EnsureChannels();
    if (std::any_of(_musicChannels.begin(), _musicChannels.end(), [](const Ref<SoundChannel>& c) { return c->IsPaused(); })) return ResumeMusic();
    // The channel may have been given to other music meanwhile.
    if (_theme && _theme->Clip().path == _currentThemePath) return;
    StopMusic();
    _theme = PlayMusicSound(AudioClipProvider::GetClip(_currentThemePath)).As<SoundChannel>();
}

}  // namespace Vandrel::Audio
