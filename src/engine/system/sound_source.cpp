/*
 * Plays one clip and any number of one-shots for an object, and works out from the game's clock
 * where each of them is. State holds the voices; Begin hands them to Sounds, Tell passes on
 * changed settings and End stops them. Answers such as Playing and Position come from State and
 * the clip lengths, not from the device. Whatever alters the pace, such as pitch or pausing, must
 * come between Mark and Tell.
 */
#include "engine/object.h"
#include "engine/sound.h"
#include "streams/scheduler.h"
#include "system/sounds.h"
#include "system/system.h"

namespace Vandrel {

// Where each voice is follows from the game's clock alone.
struct SoundSource::State {
    struct Sounding {
        std::uint64_t id = 0;
        std::string path;
        float own = 1;  // volume of a one-shot
        bool once = false, loop = false;
        double position = 0;  // seconds into the clip, at `since`
        TimeSpan since;
    };
    std::string clip;
    float volume = 1, pitch = 1, pan = 0, position = 0;
    bool loop = false, atOnce = false, paused = false;
    // A source made while the program is in the background rests from the start.
    bool background = System::IsPaused();
    Mixer::Group group = Mixer::Group::Effects;
    std::vector<Sounding> voices;

    bool Rests() const { return paused || background; }
    // Position 2 at pitch 1.5, asked 4 seconds after `since`, gives 2 + 4 * 1.5 = 8. For a looping
    // voice it grows past the clip's length. At rest the clock doesn't count, so `since` must be
    // set anew before going on.
    double At(const Sounding& s) const { return Rests() ? s.position : s.position + (Clock::Now() - s.since).TotalSeconds() * pitch; }
    bool Ended(const Sounding& s) const { return !s.loop && At(s) >= Sounds::Length(s.path); }
    Sounds::Voice As(const Sounding& s) const { return {s.path, group, static_cast<float>(At(s)), volume * s.own, pitch, pan, s.loop, Rests()}; }
    void Forget() {
        std::erase_if(voices, [&](const Sounding& s) { return Ended(s); });
    }
    // Call it before what decides the pace changes, and Tell after.
    void Mark() {
        Forget();
        // The position first, as At still needs the old `since`.
        for (Sounding& s : voices) s.position = At(s), s.since = Clock::Now();
    }
    void Tell() {
        for (Sounding& s : voices) Sounds::Change(s.id, As(s));
    }
    void Begin(const std::string& path, float own, bool once, float from) {
        // A looping clip may begin in the background: As marks it paused, and it is heard once
        // OnPaused clears the flag.
        if (Sounds::Length(path) <= 0 || (background && (once || !loop))) return;  // or it would be heard on coming back
        Sounding s{0, path, own, once, loop && !once, from, Clock::Now()};
        s.id = Sounds::Start(As(s));
        voices.push_back(std::move(s));
    }
    void End(bool onceToo) {
        Forget();  // what has played out may ring on
        std::erase_if(voices, [&](const Sounding& s) {
            if (s.once && !onceToo) return false;
            Sounds::Stop(s.id);
            return true;
        });
    }
};

void ReadField(Mixer::Group& to, const std::string& word, const FieldSource&) {
    if (word == "Master") to = Mixer::Group::Master;
    else if (word == "Music") to = Mixer::Group::Music;
    else if (word == "Effects") to = Mixer::Group::Effects;
    else throw std::runtime_error("'" + word + "' should be Master, Music or Effects");
}

SoundSource::SoundSource() : _state(std::make_unique<State>()) {
    _state->clip = Field("clip", &_state->clip, "");
    _state->volume = Field("volume", &_state->volume, 1.0f);
    _state->pitch = Field("pitch", &_state->pitch, 1.0f);
    _state->loop = Field("loop", &_state->loop, false);
    _state->atOnce = Field("playing", &_state->atOnce, false);
    _state->group = Field("group", &_state->group, Mixer::Group::Effects);
}
SoundSource::~SoundSource() { _state->End(true); }

void SoundSource::OnEnabled() {
    if (_state->atOnce) Play();
}
void SoundSource::OnDisabled() { Stop(); }

void SoundSource::SetClip(const std::string& path) {
    if (path == _state->clip) return;
    _state->End(false);
    _state->clip = path;
    _state->position = 0;
}
const std::string& SoundSource::Clip() const { return _state->clip; }

void SoundSource::Play() {
    State& s = *_state;
    s.End(false);
    if (std::exchange(s.paused, false)) s.Tell();
    // The position set beforehand serves one start, and the next Play begins at 0. An inactive
    // source keeps it for later.
    if (ActiveAndEnabled()) s.Begin(s.clip, 1, false, std::exchange(s.position, 0.0f));
}

void SoundSource::PlayOnce(const std::string& path, float volume) {
    State& s = *_state;
    s.Forget();
    // A pause with nothing left to resume would otherwise hold back the new sound too. If other
    // voices are still paused, this one waits with them for Resume.
    if (s.paused && s.voices.empty()) s.paused = false;
    if (ActiveAndEnabled()) s.Begin(path, volume, true, 0);
}

void SoundSource::Stop() {
    _state->End(true);
    _state->paused = false;
    _state->position = 0;
}

void SoundSource::Pause() {
    State& s = *_state;
    if (s.paused) return;
    // Before the flag: once paused, At returns the stored position, and the time since the last
    // Mark would be lost.
    s.Mark();
    s.paused = true;
    s.Tell();
}

void SoundSource::Resume() {
    State& s = *_state;
    if (!s.paused) return;
    s.paused = false;
    // The pause doesn't count. A voice stopped at 3 seconds for 10 seconds would otherwise go on
    // at 13.
    for (State::Sounding& one : s.voices) one.since = Clock::Now();
    s.Tell();
}

void SoundSource::OnPaused(bool background) {
    // Still under the old flag: on leaving it takes in the time played, on coming back it sets
    // `since` to now and so leaves out the time away.
    _state->Mark();
    _state->background = background;
    _state->Tell();
}

bool SoundSource::Playing() const {
    const State& s = *_state;
    return !s.paused && std::any_of(s.voices.begin(), s.voices.end(), [&](auto& one) { return !s.Ended(one); });
}

float SoundSource::Position() const {
    for (const State::Sounding& one : _state->voices) {
        double length = Sounds::Length(one.path), at = _state->At(one);
        // In a loop of 10 seconds, 23 seconds played are position 3.
        if (!_state->Ended(one)) return static_cast<float>(one.loop ? std::fmod(at, length) : at);
    }
    return _state->position;
}

void SoundSource::SetPosition(float seconds) {
    State& s = *_state;
    bool sounding = std::any_of(s.voices.begin(), s.voices.end(), [](auto& one) { return !one.once; });
    s.position = std::max(seconds, 0.0f);
    // A clip that sounds is started anew from there; otherwise the position waits for the next
    // Play.
    if (sounding && !s.paused) Play();
}

float SoundSource::Volume() const { return _state->volume; }
void SoundSource::SetVolume(float volume) {
    _state->volume = std::clamp(volume, 0.0f, 1.0f);
    _state->Tell();
}
void SoundSource::SetPitch(float pitch) {
    // Without it the new pitch would also count for the time already played: after 4 seconds at
    // pitch 1, a change to 2 would jump to 8.
    _state->Mark();
    _state->pitch = std::clamp(pitch, 0.01f, 4.0f);
    _state->Tell();
}
void SoundSource::SetPan(float pan) {
    _state->pan = std::clamp(pan, -1.0f, 1.0f);
    _state->Tell();
}
void SoundSource::SetLooping(bool loop) {
    State& s = *_state;
    // Drops finished voices while they still count as ended; with loop already set they would come
    // back to life.
    s.Mark();
    s.loop = loop;
    for (State::Sounding& one : s.voices)
        if (!one.once) one.loop = loop;
    s.Tell();
}
void SoundSource::SetGroup(Mixer::Group group) {
    _state->group = group;
    _state->Tell();
}
float SoundSource::Length(const std::string& path) { return Sounds::Length(path); }

}  // namespace Vandrel
