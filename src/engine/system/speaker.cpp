/*
 * Decodes Ogg Vorbis files and mixes the voices into 16-bit stereo for SDL. SDL calls Fill on its
 * own thread; Fill adds up the voices through Mix and removes those that have ended. Start,
 * Change, Stop and SetGain alter the shared Desk under its lock and are heard from the next buffer
 * on. Stop merely marks a voice, so that Mix can fade it out before Fill removes it.
 */
#include "system/speaker.h"

#include <SDL.h>
#include <vorbis/vorbisfile.h>

#include <mutex>

#include "engine/log.h"

namespace Vandrel {

namespace {

struct Sounding {
    std::uint64_t id;
    std::shared_ptr<const Clip> clip;
    Sounds::Voice voice;
    double at;                  // in frames
    float left = 0, right = 0;  // as loud as the last buffer ended: changes glide, so that nothing clicks
    bool ending = false;
};

struct Desk {
    std::mutex lock;
    std::vector<Sounding> voices;
    std::array<float, 3> gains{1, 1, 1};  // by group
    std::vector<float> sum;
    SDL_AudioDeviceID device = 0;
};

Desk& The() {
    static Desk& desk = *new Desk;
    return desk;
}

// Adds a voice to the buffer; false when it has ended.
bool Mix(Sounding& s, std::vector<float>& sum, float gain) {
    bool silent = s.ending || s.voice.paused;
    // Pan 0.5 gives left 0.5 and right 1; pan -1 gives left 1 and right 0. The middle leaves both
    // sides at full volume.
    float left = silent ? 0 : gain * s.voice.volume * std::min(1 - s.voice.pan, 1.0f);
    float right = silent ? 0 : gain * s.voice.volume * std::min(1 + s.voice.pan, 1.0f);
    // A paused voice first glides to silence over one buffer; from then on it is skipped and `at`
    // stands still.
    if (s.voice.paused && s.left == 0 && s.right == 0) return !s.ending;
    const std::int16_t* samples = s.clip->samples.data();
    const std::size_t length = s.clip->Frames(), frames = sum.size() / 2;
    const float stepLeft = (left - s.left) / float(frames), stepRight = (right - s.right) / float(frames);
    for (std::size_t i = 0; i < frames; ++i) {
        if (s.at >= double(length)) {
            if (!s.voice.loop) return false;
            s.at = std::fmod(s.at, double(length));
        }
        // At 10.25 the sample is three quarters of frame 10 and one quarter of frame 11. After the
        // last frame comes the first in a loop, else the last again, so nothing is read past the
        // end.
        std::size_t a = static_cast<std::size_t>(s.at), b = a + 1 < length ? a + 1 : s.voice.loop ? 0 : a;
        float part = static_cast<float>(s.at - double(a));
        s.left += stepLeft;
        s.right += stepRight;
        sum[i * 2] += s.left * (samples[a * 2] + (samples[b * 2] - samples[a * 2]) * part);
        sum[i * 2 + 1] += s.right * (samples[a * 2 + 1] + (samples[b * 2 + 1] - samples[a * 2 + 1]) * part);
        s.at += s.voice.pitch;
    }
    // Set exactly, as many small steps may miss the goal by a little, and the test for 0 above
    // needs a true 0.
    s.left = left;
    s.right = right;
    return !s.ending;
}

void Fill(void*, Uint8* stream, int bytes) {
    Desk& desk = The();
    std::lock_guard hold(desk.lock);
    // One float for each 16-bit sample, left and right in turn: 4096 bytes are 2048 floats or 1024
    // frames.
    desk.sum.assign(static_cast<std::size_t>(bytes) / sizeof(std::int16_t), 0.0f);
    std::erase_if(desk.voices, [&](Sounding& s) {
        // The master gain is number 0 and goes on top of the group's own, but is not applied twice
        // to voices in Master.
        return !Mix(s, desk.sum, desk.gains[0] * (s.voice.group == Mixer::Group::Master ? 1 : desk.gains[int(s.voice.group)]));
    });
    auto* out = reinterpret_cast<std::int16_t*>(stream);
    for (std::size_t i = 0; i < desk.sum.size(); ++i) out[i] = static_cast<std::int16_t>(std::clamp(desk.sum[i], -32768.0f, 32767.0f));
}

}  // namespace

bool Speaker::Open() {
    if (The().device) return true;
    // No changes are allowed below, so SDL converts for the device and Fill gets just this format.
    // 1024 frames last about 23 milliseconds.
    const SDL_AudioSpec wanted{.freq = Clip::Rate, .format = AUDIO_S16SYS, .channels = 2, .samples = 1024, .callback = Fill};
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) The().device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!The().device) {
        Log(Severity::Warning, std::string("no sound device, all is silent: ") + SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    // SDL opens a device paused.
    SDL_PauseAudioDevice(The().device, 0);
    return true;
}

void Speaker::Close() {
    if (!The().device) return;
    // Not under the lock: closing waits for Fill, which may be waiting for the lock. Afterwards
    // Fill no longer runs, and the voices can go.
    SDL_CloseAudioDevice(std::exchange(The().device, 0));
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    The().voices.clear();
}

std::shared_ptr<const Clip> Speaker::Decode(const std::string& file) {
    OggVorbis_File ogg;
    if (ov_fopen(file.c_str(), &ogg) != 0) {
        Log(Severity::Error, "can't decode " + file);
        return nullptr;
    }
    const vorbis_info& info = *ov_info(&ogg, -1);
    const std::size_t channels = std::size_t(info.channels);
    auto clip = std::make_shared<Clip>();
    clip->samples.reserve(2 * std::size_t(std::max<ogg_int64_t>(ov_pcm_total(&ogg, -1), 0)));
    std::array<std::int16_t, 4096> part;
    for (long bytes; (bytes = ov_read(&ogg, reinterpret_cast<char*>(part.data()), sizeof part, SDL_BYTEORDER == SDL_BIG_ENDIAN, 2, 1, nullptr)) > 0;)
        for (std::size_t i = 0; i < std::size_t(bytes) / sizeof part[0]; i += channels)
            clip->samples.insert(clip->samples.end(), {part[i], part[i + channels - 1]});
    // Before ov_clear, which frees what `info` refers to.
    const bool fits = info.rate == Clip::Rate;
    ov_clear(&ogg);
    if (!fits) Log(Severity::Error, file + " has another rate than " + std::to_string(Clip::Rate));
    return clip->samples.empty() || !fits ? nullptr : clip;
}

void Speaker::Start(std::uint64_t id, const Sounds::Voice& voice, std::shared_ptr<const Clip> clip) {
    std::lock_guard hold(The().lock);
    // From here on `at` alone says where the voice is: 1.5 seconds are frame 66150.
    Sounding s{id, std::move(clip), voice, double(voice.position) * Clip::Rate};
    float gain = The().gains[0] * (voice.group == Mixer::Group::Master ? 1 : The().gains[int(voice.group)]) * voice.volume;
    // A voice that starts further into the clip glides up from 0 instead, as it would click.
    if (!voice.paused && voice.position == 0) s.left = s.right = gain;  // the first stroke is to be heard
    The().voices.push_back(std::move(s));
}

void Speaker::Change(std::uint64_t id, const Sounds::Voice& voice) {
    std::lock_guard hold(The().lock);
    // `at` is left alone, so the position in `voice` has no effect here. An id that has ended
    // matches nothing.
    for (Sounding& s : The().voices)
        if (s.id == id) s.voice = voice;
}

void Speaker::Stop(std::uint64_t id) {
    std::lock_guard hold(The().lock);
    for (Sounding& s : The().voices)
        if (s.id == id) s.ending = true;
}

void Speaker::SetGain(Mixer::Group group, float gain) {
    std::lock_guard hold(The().lock);
    The().gains[int(group)] = gain;
}

}  // namespace Vandrel
