#pragma once

#include "engine/sound.h"
#include "streams/subject.h"

namespace Vandrel::Ui {

// On which widgets say what is to sound, and somebody else plays it.
class SoundEffectsEmmiter {
public:
    void PlaySound(const std::string& clip) const { _clips.OnNext(clip); }
    Observable<std::string> PlaySoundEffect() const { return _clips.AsObservable(); }

private:
    Subject<std::string> _clips;
};

// Plays so many sounds at a time, and drops those that come meanwhile.
class SoundPlayer {
public:
    SoundPlayer() = default;  // plays nothing
    SoundPlayer(int channels, const SoundEffectsEmmiter& emitter);
    ~SoundPlayer();
    SoundPlayer(const SoundPlayer&) = delete;
    SoundPlayer& operator=(const SoundPlayer&) = delete;

    void Play(const std::string& clip);
    void SetEnabled(bool enabled) { _enabled = enabled; }

private:
    std::vector<Ref<SoundSource>> _all, _free;  // the next one is first
    bool _enabled = true;
    Lifetime _life;
};

// The bus that all buttons share, and their sound.
struct UnityInfrastructureFactory {
    static const Ui::SoundEffectsEmmiter& SoundEffectsEmmiter();
    static const char* DefaultButtonClickSound() { return "Audio/Sfx/Button"; }
};

}  // namespace Vandrel::Ui
