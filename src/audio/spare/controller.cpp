/*
 * Plays clips by name on a fixed pool of voices, and finds such pools again by their id. The
 * factory loads a settings asset, makes a scene object for it and has the entries put into a
 * repository. Play then takes a voice that isn't playing, looks the name up there and goes to the
 * loader for an entry that has no clip yet. The components at the end reach a controller only
 * through GetController. Initialize has to come before any Play, since it brings the repository,
 * the loader and the voices.
 */
#include "spare/controller.h"

#include "engine/button.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "engine/toggle.h"
#include "foundation/numbers.h"

namespace Vandrel::Audio {

// A path can't contain a colon, as that would change the number of parts. Slashes count only in
// the name, where the last one divides: "A/B/Tick" gives the category "A/B" and the Id "Tick".
// Without a slash, npos + 1 wraps to 0 and the whole name is the Id.
void ReadField(IdentifiedAudioClip& to, const std::string& word, const FieldSource&) {
    const std::vector<std::string> parts = Split(word, ':');
    if (parts.size() != 2 && parts.size() != 5) throw std::runtime_error("write NAME:PATH or NAME:PATH:VOLUME:PITCH:PAN");
    const std::size_t slash = parts[0].rfind('/');
    // Assigning a whole new value also puts Category and CacheOnLoad back to their defaults,
    // whatever the target held before.
    to = {parts[0].substr(slash + 1), parts[1], parts.size() == 5, {}};
    if (slash != std::string::npos) to.Category = parts[0].substr(0, slash);
    if (!to.OverrideAudioSettings) return;
    const auto number = [&](std::size_t i) {
        const Maybe<double> value = ParseDouble(parts[i]);
        if (!value) throw std::runtime_error("'" + parts[i] + "' is no number");
        return float(*value);
    };
    to.AudioClipSettings = {number(2), number(3), number(4)};
}

// The key is the Id without its category, so "Wheel/Tick" and "Menu/Tick" can't be in one
// repository. A refused clip leaves the earlier one as it was.
void InMemoryAudioClipsRepository::Add(const IdentifiedAudioClip& clip) {
    if (!_identifiedAudioClips.emplace(clip.Id, clip).second) throw AudioClipAlreadyExistsException("Clip: " + clip.Id + " already exists.");
}
void InMemoryAudioClipsRepository::Update(const IdentifiedAudioClip& clip) {
    const auto found = _identifiedAudioClips.find(clip.Id);
    if (found == _identifiedAudioClips.end()) throw AudioClipNotFoundException(Missing(clip.Id));
    found->second = clip;
}
// Gives a copy: a later Update doesn't reach entries already handed out.
IdentifiedAudioClip InMemoryAudioClipsRepository::Get(const std::string& clipName) const {
    const auto found = _identifiedAudioClips.find(clipName);
    if (found == _identifiedAudioClips.end()) throw AudioClipNotFoundException(Missing(clipName));
    return found->second;
}
std::string InMemoryAudioClipsRepository::Missing(const std::string& clipName) const {
    std::string available;
    for (const auto& [id, clip] : _identifiedAudioClips) available += id + " | ";
    return "AudioClip with name: " + clipName + " was not found. Available Audios: " + available;
}

IdentifiedAudioClip ResourcesAudioClipLoadService::Load(const IdentifiedAudioClip& clip) {
    return clip.WithAudioClip(AudioClipProvider::GetClip(clip.ClipLocator));
}

void UnityAudioController::Initialize(const ScriptableAudioSettings& settings, std::shared_ptr<IAudioClipLoaderService> loader,
                                      std::shared_ptr<IAudioClipsRepository> clips) {
    _id = settings.Id;
    _audioClipLoaderService = std::move(loader);
    _audioClipsRepository = std::move(clips);
    // Two entries with the same Id make Add throw here, before there are any voices.
    for (const IdentifiedAudioClip& clip : settings.Clips) _audioClipsRepository->Add(clip);
    for (int i = 0; i < settings.AudioSourceQuantity; ++i) _soundAudioSources.push_back({Object()->Add<SoundSource>(), 1});
}

// A loaded clip is written back, so the loader is asked once for each entry. Without CacheOnLoad
// the entry stays empty and is loaded at each play. A loader has to keep the Id, because Update
// searches by it.
IdentifiedAudioClip UnityAudioController::Named(const std::string& name) {
    const IdentifiedAudioClip entry = _audioClipsRepository->Get(name);
    if (entry.AudioClip) return entry;
    const IdentifiedAudioClip loaded = _audioClipLoaderService->Load(entry);
    if (entry.CacheOnLoad) _audioClipsRepository->Update(loaded);
    return loaded;
}

Ref<SoundSource> UnityAudioController::Play(const AudioClipRequest& request) {
    // The voice is sought first, so when all are busy nothing is looked up or loaded.
    const auto free = std::find_if(_soundAudioSources.begin(), _soundAudioSources.end(), [](const Voice& voice) { return !voice.source->Playing(); });
    if (free == _soundAudioSources.end()) return {};
    AudioClip clip = request.audioClip;
    AudioClipSettings settings = request.settings;
    if (!clip) {
        const IdentifiedAudioClip entry = Named(request.clipName);
        clip = entry.AudioClip;
        // The entry's settings replace all three of the request's and aren't multiplied with them:
        // an entry with volume 0.5 plays at 0.5 even if 0.8 was asked for.
        if (entry.OverrideAudioSettings) settings = entry.AudioClipSettings;
    }
    const Ref<SoundSource> source = free->source;
    // Kept even while muted, as SetMuted takes the volume to go back to from here.
    free->volume = settings.Volume;
    source->Stop();
    source->SetClip(clip.path);
    // So that whoever has switched the music off doesn't hear this one either.
    source->SetGroup(clip.path.find("Audio/Music/") == std::string::npos ? Mixer::Group::Effects : Mixer::Group::Music);
    source->SetVolume(_muted ? 0 : settings.Volume);
    // Voices are used again, so loop, pitch and pan are set at each play; otherwise a looping clip
    // would leave the next one looping too.
    source->SetLooping(request.loop);
    source->SetPitch(settings.Pitch);
    source->SetPan(settings.PanStereo);
    source->Play();
    return source;
}

void UnityAudioController::Pause() {
    for (const Voice& voice : _soundAudioSources) voice.source->Pause();
}
void UnityAudioController::Resume() {
    for (const Voice& voice : _soundAudioSources) voice.source->Resume();
}
void UnityAudioController::Stop() {
    for (const Voice& voice : _soundAudioSources) voice.source->Stop();
}
// Muted voices play on at volume 0 and are heard again from wherever they have got to. Unmuting
// sets the volume from the last Play, over anything set on the source since.
void UnityAudioController::SetMuted(bool muted) {
    _muted = muted;
    for (const Voice& voice : _soundAudioSources) voice.source->SetVolume(muted ? 0 : voice.volume);
}

Ref<IAudioController> UnityAudioControllerFactory::Create(const std::string& resourcesPath, std::shared_ptr<IAudioClipLoaderService> loader,
                                                          std::shared_ptr<IAudioClipsRepository> clips) {
    const std::size_t dot = resourcesPath.rfind('.'), slash = resourcesPath.rfind('/');
    // A dot counts only after the last slash: "Audio/Wheel.asset" becomes "Audio/Wheel", but
    // "v1.2/Wheel" stays whole.
    const bool extension = dot != std::string::npos && (slash == std::string::npos || dot > slash);
    const std::string path = extension ? resourcesPath.substr(0, dot) : resourcesPath;
    if (!Resources::Text(path + ".asset")) throw std::runtime_error("AudioController in: " + resourcesPath + " does not exists.");
    const std::shared_ptr<ScriptableAudioSettings> settings = Resources::Load<ScriptableAudioSettings>(path);
    const Ref<UnityAudioController> controller = SceneObject::Create(settings->Id)->Add<UnityAudioController>();
    if (!loader) loader = std::make_shared<ResourcesAudioClipLoadService>();
    // A repository from the caller gets the asset's entries added to it, so it mustn't already
    // hold one of their Ids.
    if (!clips) clips = std::make_shared<InMemoryAudioClipsRepository>();
    controller->Initialize(*settings, std::move(loader), std::move(clips));
    return controller;
}

Ref<IAudioController> RuntimeAudioControllers::GetController(const std::string& id) {
    // Never deleted, so no destructor runs on these references when the program ends.
    static auto& known = *new std::map<std::string, Ref<IAudioController>>;
    Ref<IAudioController>& kept = known[id];
    // A reference to a destroyed controller tests false, as does the empty one that the lookup
    // adds for a new id. Both lead to a new search, so a controller made later is still found.
    if (kept) return kept;
    for (const Ref<UnityAudioController>& controller : FindAllInScene<UnityAudioController>())
        if (controller->GetId() == id) return kept = controller;
    return {};
}

void PlayClip::PlayAudioClipWithId(const std::string& id) const {
    // With all voices busy the sound is dropped without a word, but a name the controller doesn't
    // know still throws.
    if (const Ref<IAudioController> controller = RuntimeAudioControllers::GetController(_audioControllerId))
        (void)controller->Play(AudioClipRequest::WithName(id).WithSettings({_volume, _pitch, _panStereo}));
}

void AudioButton::OnEnabled() {
    Object()->Get<Button>()->Clicked().Subscribe(_disposable, [this] { PlaySound(); });
}
void AudioToggle::OnEnabled() {
    // AnyClicked reports every toggle, so the filter lets through only the one on this object.
    Toggle::AnyClicked().Where([own = Object()->Get<Toggle>()](const Ref<Toggle>& clicked) { return clicked == own; }).Subscribe(_disposable, [this] {
        PlaySound();
    });
}

AudioAnimatorTrigger::AudioAnimatorTrigger() {
    // Ignores the event's text and plays the clip set on the component; the operation below takes
    // the text as the clip's id.
    Operation("PlayAudioClip", [this](const std::string&) { PlaySound(); });
    Operation("PlayAudioClipWithId", [this](const std::string& id) { PlayAudioClipWithId(id); });
}

}  // namespace Vandrel::Audio
