#include "audio/audio.h"
#include "engine/log.h"
#include "engine/resources.h"

namespace Vandrel::Audio {

namespace {

std::map<std::string, AudioClip>& Cache() {
    static auto& cache = *new std::map<std::string, AudioClip>;
    return cache;
}

AudioClip GetCached(const std::string& path, bool cacheAudioClip) {
    const auto found = Cache().find(path);
    if (found != Cache().end()) return found->second;
    const AudioClip clip = AudioClipProvider::GetClip(path);
    if (cacheAudioClip) Cache()[path] = clip;
    return clip;
}

}  // namespace

AudioClip AudioClipProvider::GetFxClip(const std::string& clipId, bool cacheAudioClip) { return GetCached("Audio/Sfx/" + clipId, cacheAudioClip); }
AudioClip AudioClipProvider::GetTempleTrialFxClip(const std::string& clipId, bool cacheAudioClip) {
    return GetCached("TempleTrial/Audio/Sfx/" + clipId, cacheAudioClip);
}
AudioClip AudioClipProvider::GetMusicClip(const std::string& clipId) { return GetClip("Audio/Music/" + clipId); }
AudioClip AudioClipProvider::GetTempleTrialMusic(const std::string& clipId) { return GetClip("TempleTrial/Audio/Music/" + clipId); }
void AudioClipProvider::ClearSFXCache() { Cache().clear(); }

AudioClip AudioClipProvider::GetClip(const std::string& path) {
    if (Resources::HasClip(path)) return {path};
    Log(Severity::Warning, "[AudioClipProvider] :: WARNING >> No clip found at path: [" + path + "]");
    LogMissing("clip", path);
    return {};
}

}  // namespace Vandrel::Audio
