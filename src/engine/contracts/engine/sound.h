#pragma once

#include "engine/component.h"

namespace Vandrel {

// Volumes of the mixer's groups in decibels: 0 full, -80 silent.
class Mixer {
public:
    enum class Group { Master, Music, Effects };
    static float Volume(Group group);
    static void SetVolume(Group group, float decibels);
};

void ReadField(Mixer::Group& to, const std::string& word, const FieldSource&);

// One voice. Not playing: finished, stopped or paused. One-shots leave its clip alone, but are stopped, paused and made
// louder with it. While the program is in the background it rests, though it counts as playing. In templates:
// `SoundSource clip=Audio/Sfx/sea volume=0.15 loop=true playing=true`.
class SoundSource : public Component {
public:
    SoundSource();
    ~SoundSource() override;
    void SetClip(const std::string& path);  // "Audio/Sfx/Button"; empty: none
    const std::string& Clip() const;
    void Play();
    void PlayOnce(const std::string& path, float volume = 1);
    void Stop();
    void Pause();
    void Resume();  // does nothing unless paused
    bool Playing() const;
    float Position() const;  // seconds into the clip
    void SetPosition(float seconds);
    float Volume() const;
    void SetVolume(float volume);  // 0 to 1
    void SetPitch(float pitch);
    void SetPan(float pan);  // -1 left to 1 right
    void SetLooping(bool loop);
    void SetGroup(Mixer::Group group);
    static float Length(const std::string& path);  // seconds; 0 if there is no such clip

    void OnEnabled() override;
    void OnDisabled() override;
    void OnPaused(bool background) override;

private:
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Vandrel
