#pragma once

#include "system/sounds.h"

namespace Vandrel {

// A decoded clip: pairs of samples, left and right.
struct Clip {
    static constexpr int Rate = 44100;
    std::vector<std::int16_t> samples;
    std::size_t Frames() const { return samples.size() / 2; }
};

// Mixes voices into the sound device's buffers, on the device's own thread.
class Speaker {
public:
    static bool Open();  // false: no device
    static void Close();
    static std::shared_ptr<const Clip> Decode(const std::string& file);  // on any thread, while open; empty if it can't be

    static void Start(std::uint64_t id, const Sounds::Voice& voice, std::shared_ptr<const Clip> clip);
    static void Change(std::uint64_t id, const Sounds::Voice& voice);
    static void Stop(std::uint64_t id);
    static void SetGain(Mixer::Group group, float gain);
};

}  // namespace Vandrel
