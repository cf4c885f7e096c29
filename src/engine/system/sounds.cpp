/*
 * Finds clips, measures them and hands voices to Speaker, decoding a clip on a worker when it
 * isn't in memory. Start numbers a voice; if its clip must be decoded first, the voice waits in
 * `decoding`, where Change and Stop still reach it, until Ready starts those that are left.
 * Lengths come from the files' headers, so they are known without a device and before any
 * decoding. Open must come first, as it sets the folder and forgets the lengths of the last one.
 */
#include "system/sounds.h"

#include <fstream>

#include "engine/log.h"
#include "streams/observable.h"
#include "system/speaker.h"

namespace Vandrel {

namespace {

constexpr float KeptSeconds = 8;  // longer clips are music: dropped when nobody plays them any more

struct Waiting {
    std::uint64_t id;
    Sounds::Voice voice;
};

struct Shelf {
    std::string folder;
    bool device = false;
    std::uint64_t last = 0;
    std::map<std::string, float> lengths;
    std::map<std::string, std::shared_ptr<const Clip>> kept;
    // Finds a clip that some voice still holds, without keeping it in memory itself.
    std::map<std::string, std::weak_ptr<const Clip>> playing;
    std::map<std::string, std::vector<Waiting>> decoding;  // who starts when the clip is ready
    std::array<float, 3> decibels{};
};

Shelf& The() {
    static Shelf& shelf = *new Shelf;
    return shelf;
}

std::string FileOf(const std::string& path) { return The().folder + "/" + path + ".ogg"; }

// Lowest byte first: 44 AC 00 00 in hex gives 0xAC44, which is 44100.
std::uint64_t Little(const std::string& bytes, std::size_t at, int count) {
    std::uint64_t value = 0;
    for (int i = count; i-- > 0;) value = value << 8 | static_cast<unsigned char>(bytes[at + std::size_t(i)]);
    return value;
}

// Seconds of an ogg file without decoding it: the last page knows how many samples went before.
float Measure(const std::string& file) {
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    if (!in) return 0;
    // An Ogg page has at most 65307 bytes, so this much of the end holds the last page from its
    // start.
    std::streamoff size = in.tellg(), tail = std::min<std::streamoff>(size, 66000);
    std::string head(std::size_t(std::min<std::streamoff>(size, 64)), 0), end(std::size_t(tail), 0);
    in.seekg(0);
    in.read(head.data(), std::streamsize(head.size()));
    in.seekg(size - tail);
    in.read(end.data(), tail);
    std::size_t begin = head.find("\x01vorbis"), page = end.rfind("OggS");
    if (begin == std::string::npos || begin + 16 > head.size() || page == std::string::npos || page + 14 > end.size()) return 0;
    // After the 7 bytes found come 4 of version and 1 of channels, then the rate. In a page the
    // sample count begins at byte 6. 441000 samples at 44100 are 10 seconds.
    std::uint64_t rate = Little(head, begin + 12, 4);
    return rate ? static_cast<float>(double(Little(end, page + 6, 8)) / double(rate)) : 0;
}

void Ready(const std::string& path, const std::shared_ptr<const Clip>& clip) {
    std::vector<Waiting> waiting = std::exchange(The().decoding[path], {});
    The().decoding.erase(path);
    // Without a clip or a device those who waited are dropped, yet their ids stay good and their
    // lengths still count.
    if (!clip || !The().device) return;
    The().playing[path] = clip;
    if (Sounds::Length(path) <= KeptSeconds) The().kept[path] = clip;
    for (const Waiting& one : waiting) Speaker::Start(one.id, one.voice, clip);
}

}  // namespace

void Sounds::Open(const std::string& folder, bool device) {
    Close();
    The().folder = folder;
    The().lengths.clear();
    The().device = device && Speaker::Open();
    // Volumes set while there was no device have reached nobody yet.
    for (Mixer::Group group : {Mixer::Group::Master, Mixer::Group::Music, Mixer::Group::Effects}) Mixer::SetVolume(group, Mixer::Volume(group));
}

void Sounds::Close() {
    if (std::exchange(The().device, false)) Speaker::Close();
    The().kept.clear();
    The().decoding.clear();
}

bool Sounds::Has(const std::string& path) { return std::ifstream(FileOf(path)).good(); }

float Sounds::Length(const std::string& path) {
    if (path.empty()) return 0;
    // A missing clip is remembered as 0, so it is measured and logged once until the next Open.
    auto [at, added] = The().lengths.try_emplace(path, 0.0f);
    if (!added) return at->second;
    at->second = Measure(FileOf(path));
    if (at->second <= 0) LogMissing("clip", path);
    return at->second;
}

std::uint64_t Sounds::Start(const Voice& voice) {
    std::uint64_t id = ++The().last;
    if (Length(voice.path) <= 0 || !The().device) return id;
    if (std::shared_ptr<const Clip> clip = The().playing[voice.path].lock()) {
        Speaker::Start(id, voice, clip);
        return id;
    }
    std::vector<Waiting>& waiting = The().decoding[voice.path];
    waiting.push_back({id, voice});
    // The first to wait starts the decoding; later ones just join the list.
    if (waiting.size() == 1)
        OnWorker([file = FileOf(voice.path)] {
            return Speaker::Decode(file);
        }).Subscribe(ForTheProcess, [path = voice.path](const std::shared_ptr<const Clip>& clip) { Ready(path, clip); });
    return id;
}

void Sounds::Change(std::uint64_t id, const Voice& voice) {
    // One that still waits takes the new position as well, since Speaker::Start reads it later.
    for (Waiting& one : The().decoding[voice.path])
        if (one.id == id) one.voice = voice;
    // The lookup above has made an empty list if there was none.
    if (The().decoding[voice.path].empty()) The().decoding.erase(voice.path);
    if (The().device) Speaker::Change(id, voice);
}

void Sounds::Stop(std::uint64_t id) {
    for (auto& [path, waiting] : The().decoding) std::erase_if(waiting, [&](const Waiting& one) { return one.id == id; });
    if (The().device) Speaker::Stop(id);
}

void Sounds::PlayEffect(const std::string& path, float volume) {
    Voice voice;
    voice.path = path;
    voice.volume = volume;
    Start(voice);
}

float Mixer::Volume(Group group) { return The().decibels[std::size_t(group)]; }
void Mixer::SetVolume(Group group, float decibels) {
    The().decibels[std::size_t(group)] = decibels;
    // Decibels to a factor: 0 gives 1, -20 gives 0.1, and from -80 down it is silence.
    if (The().device) Speaker::SetGain(group, decibels <= -80 ? 0 : std::pow(10.0f, decibels / 20));
}

}  // namespace Vandrel
