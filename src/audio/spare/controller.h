/*
 * Declares the controller with its pool of voices, and the components that play its clips on a
 * button, a toggle or an animator's event. PlayClip holds only the controller's id and asks for
 * the controller at each sound, so it may be in the scene before the controller is. Button and
 * toggle listen from OnEnabled until OnDisabled disposes the subscription, which keeps a second
 * enabling from doubling the sound.
 */
#pragma once

#include "spare/audio_controllers.h"
#include "streams/lifetime.h"

namespace Vandrel::Audio {

class UnityAudioController final : public Component, public IAudioController {
public:
    void Initialize(const ScriptableAudioSettings& settings, std::shared_ptr<IAudioClipLoaderService> loader,
                    std::shared_ptr<IAudioClipsRepository> clips);
    const std::string& GetId() const override { return _id; }
    Ref<SoundSource> Play(const AudioClipRequest& request) override;
    void Pause() override;
    void Resume() override;
    void Mute() override { SetMuted(true); }
    void UnMute() override { SetMuted(false); }
    void Stop() override;

private:
    // The volume stands beside the source because muting overwrites the source's own with 0.
    struct Voice {
        Ref<SoundSource> source;
        float volume;  // while it isn't muted
    };
    void SetMuted(bool muted);
    IdentifiedAudioClip Named(const std::string& name);

    std::string _id;
    // May be shared with whoever gave it to the factory, who then sees the loaded clips too.
    std::shared_ptr<IAudioClipsRepository> _audioClipsRepository;
    std::shared_ptr<IAudioClipLoaderService> _audioClipLoaderService;
    std::vector<Voice> _soundAudioSources;
    // Play reads it as well, so a clip started while muted begins at volume 0.
    bool _muted = false;
};

// Components that play a controller's clip; in silence while there is no such controller.
class PlayClip : public Component {
public:
    void PlaySound() const { PlayAudioClipWithId(_audioClipId); }
    void PlayAudioClipWithId(const std::string& id) const;

private:
    std::string _audioControllerId = Field("AudioControllerId", &_audioControllerId);
    std::string _audioClipId = Field("AudioClipId", &_audioClipId, "");
    // These three count only for clips without settings of their own in the controller's asset.
    float _volume = Field("Volume", &_volume, 1.0f);
    float _pitch = Field("Pitch", &_pitch, 1.0f);
    float _panStereo = Field("PanStereo", &_panStereo, 0.0f);
};

// Beside a button, which then wants `sound=none`.
class AudioButton final : public PlayClip {
public:
    void OnEnabled() override;
    void OnDisabled() override { _disposable.Dispose(); }

private:
    Disposer _disposable;
};

class AudioToggle final : public PlayClip {
public:
    void OnEnabled() override;
    void OnDisabled() override { _disposable.Dispose(); }

private:
    Disposer _disposable;
};

// For the events of an animator: PlayAudioClip, or PlayAudioClipWithId(id).
class AudioAnimatorTrigger final : public PlayClip {
public:
    AudioAnimatorTrigger();
};

}  // namespace Vandrel::Audio
