/*
 * Plays a random one of the effects that the SoundDatabase asset lists for a kind of sound.
 * OnLoaded rejects an asset with an empty list or an unknown clip, so PlaySound can pick from the
 * list without checking it.
 */
#include "spare/sound_manager.h"

#include "engine/application.h"
#include "engine/resources.h"

namespace Vandrel::Audio {

namespace {
// In the order of SoundType, whose value is the index into the lists: Coin is 1 and so reads the
// field "Coin". A new kind needs its name at the same place.
constexpr std::array<const char*, 7> Names{"ButtonAccept", "Coin", "ButtonAccept2", "ShinyCoin", "Error", "Win", "Reward"};
}

SoundDatabase::SoundDatabase() {
    for (std::size_t i = 0; i < Names.size(); ++i) _clips[i] = Field(Names[i], &_clips[i]);
}

void SoundDatabase::OnLoaded() {
    for (std::size_t i = 0; i < Names.size(); ++i) {
        if (_clips[i].empty()) throw std::runtime_error(std::string(Names[i]) + " needs a clip");
        for (const std::string& clip : _clips[i])
            if (!Resources::HasClip("Audio/Sfx/" + clip)) throw std::runtime_error("there is no clip Audio/Sfx/" + clip);
    }
}

void SoundManager::PlaySound(SoundType type, float pitch, float volume) {
    const std::vector<std::string>& clips = Resources::Load<SoundDatabase>("SoundDatabase")->Of(type);
    PlaySound(AudioClipProvider::GetFxClip(clips[std::size_t(Random::Below(int(clips.size())))]), pitch, volume);
}
void SoundManager::PlaySound(const AudioClip& clip, float pitch, float volume) { PlaySfx(clip, volume, pitch); }

}  // namespace Vandrel::Audio
