#pragma once

#include "audio/audio.h"
#include "engine/asset.h"
#include "engine/sound.h"
#include "streams/maybe.h"
#include "streams/observable.h"

// Clips by name, played by a small pool of their own: for features that bring their sounds with them.
namespace Vandrel::Audio {

struct AudioClipSettings {
    float Volume = 1, Pitch = 1, PanStereo = 0;
    bool operator==(const AudioClipSettings&) const = default;
};

// What to play. Each change gives a new request.
class AudioClipRequest {
public:
    static AudioClipRequest WithName(std::string name) { return {{}, std::move(name), {}, false}; }
    static AudioClipRequest WithClip(Audio::AudioClip clip) { return {std::move(clip), "", {}, false}; }
    AudioClipRequest WithVolume(float volume) const {
        return Changed([&](AudioClipRequest& r) { r.settings.Volume = volume; });
    }
    AudioClipRequest WithPitch(float pitch) const {
        return Changed([&](AudioClipRequest& r) { r.settings.Pitch = pitch; });
    }
    AudioClipRequest WithPanStereo(float pan) const {
        return Changed([&](AudioClipRequest& r) { r.settings.PanStereo = pan; });
    }
    AudioClipRequest WithSettings(const AudioClipSettings& all) const {
        return Changed([&](AudioClipRequest& r) { r.settings = all; });
    }
    AudioClipRequest Loopeable() const {
        return Changed([](AudioClipRequest& r) { r.loop = true; });
    }

    Audio::AudioClip audioClip;
    std::string clipName;
    AudioClipSettings settings;
    bool loop = false;

private:
    AudioClipRequest(Audio::AudioClip clip, std::string name, AudioClipSettings settings, bool loop)
        : audioClip(std::move(clip)), clipName(std::move(name)), settings(settings), loop(loop) {}
    template <class F>
    AudioClipRequest Changed(F change) const {
        AudioClipRequest copy = *this;
        change(copy);
        return copy;
    }
};

// In a file "NAME:PATH", or "NAME:PATH:VOLUME:PITCH:PAN" for a clip with settings of its own; a name may have its category
// before it, "Wheel/Tick".
struct IdentifiedAudioClip {
    std::string Id;
    std::string ClipLocator;  // where it is loaded from as long as there is no clip
    bool OverrideAudioSettings = false;
    Audio::AudioClipSettings AudioClipSettings;
    std::string Category = "Default";
    bool CacheOnLoad = true;
    Audio::AudioClip AudioClip = {};

    std::string Path() const { return Category + "/" + Id; }
    IdentifiedAudioClip WithAudioClip(Audio::AudioClip clip) const {
        IdentifiedAudioClip copy = *this;
        copy.AudioClip = std::move(clip);
        return copy;
    }
};
void ReadField(IdentifiedAudioClip& to, const std::string& word, const FieldSource&);

class ScriptableAudioSettings final : public Asset {
public:
    std::string Id = Field("Id", &Id);
    int AudioSourceQuantity = Field("AudioSourceQuantity", &AudioSourceQuantity, 8);
    std::vector<IdentifiedAudioClip> Clips = Field("Clips", &Clips, std::vector<IdentifiedAudioClip>());
};

class AudioClipNotFoundException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};
class AudioClipAlreadyExistsException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// A controller's clips by their names, which are exact.
class IAudioClipsRepository {
public:
    virtual ~IAudioClipsRepository() = default;
    virtual void Add(const IdentifiedAudioClip& clip) = 0;     // throws AudioClipAlreadyExistsException
    virtual void Update(const IdentifiedAudioClip& clip) = 0;  // throws AudioClipNotFoundException, as Get does
    virtual IdentifiedAudioClip Get(const std::string& clipName) const = 0;
};
class InMemoryAudioClipsRepository final : public IAudioClipsRepository {
public:
    void Add(const IdentifiedAudioClip& clip) override;
    void Update(const IdentifiedAudioClip& clip) override;
    IdentifiedAudioClip Get(const std::string& clipName) const override;

private:
    std::string Missing(const std::string& clipName) const;
    std::map<std::string, IdentifiedAudioClip> _identifiedAudioClips;
};

// Finds what an entry only names.
class IAudioClipLoaderService {
public:
    virtual ~IAudioClipLoaderService() = default;
    virtual IdentifiedAudioClip Load(const IdentifiedAudioClip& clip) = 0;
};
class ResourcesAudioClipLoadService final : public IAudioClipLoaderService {
public:
    IdentifiedAudioClip Load(const IdentifiedAudioClip& clip) override;
};

// What the function makes of the value; without one, a stream that ends at once.
template <class T, class F>
auto SelectObservable(const Maybe<T>& value, F make) -> decltype(make(*value)) {
    if (value) return make(*value);
    return decltype(make(*value))::Empty();
}

class IAudioController {
public:
    virtual ~IAudioController() = default;
    virtual const std::string& GetId() const = 0;
    // Absent when all its voices are busy. An unknown name is an error.
    virtual Ref<SoundSource> Play(const AudioClipRequest& request) = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
    virtual void Mute() = 0;
    virtual void UnMute() = 0;
    virtual void Stop() = 0;
};

class IAudioControllerFactory {
public:
    virtual ~IAudioControllerFactory() = default;
    // Of a ScriptableAudioSettings. Clips may come from elsewhere, and be kept elsewhere.
    virtual Ref<IAudioController> Create(const std::string& resourcesPath, std::shared_ptr<IAudioClipLoaderService> loader = nullptr,
                                         std::shared_ptr<IAudioClipsRepository> clips = nullptr) = 0;
};

class UnityAudioControllerFactory final : public IAudioControllerFactory {
public:
    Ref<IAudioController> Create(const std::string& resourcesPath, std::shared_ptr<IAudioClipLoaderService> loader = nullptr,
                                 std::shared_ptr<IAudioClipsRepository> clips = nullptr) override;
};

// Finds a controller by its id, wherever it is in the scene; absent if there is none.
class RuntimeAudioControllers {
public:
    static Ref<IAudioController> GetController(const std::string& id);
};

enum class SoundType { ButtonAccept, Coin, ButtonAccept2, ShinyCoin, Error, Win, Reward };

// Plays one of the clips that the asset SoundDatabase has for a kind of sound.
class SoundManager {
public:
    static void PlaySound(SoundType type, float pitch = 1, float volume = 1);
    static void PlaySound(const AudioClip& clip, float pitch = 1, float volume = 1);
};

}  // namespace Vandrel::Audio
