#pragma once

#include "engine/sound.h"

namespace Vandrel {

// The clips and the device that plays them. What is heard follows the game's clock, never the other way round: without
// a device all lasts just as long.
class Sounds {
public:
    // Clips are FOLDER/PATH.ogg. Without a sound device, or unless one is wanted, all is silent.
    static void Open(const std::string& folder, bool device);
    static void Close();

    static bool Has(const std::string& path);
    static float Length(const std::string& path);  // seconds; 0 if there is no such clip, which is logged once
    static void PlayEffect(const std::string& path, float volume = 1);

    struct Voice {
        std::string path;
        Mixer::Group group = Mixer::Group::Effects;
        float position = 0;  // seconds into the clip
        float volume = 1, pitch = 1, pan = 0;
        bool loop = false, paused = false;
    };
    static std::uint64_t Start(const Voice& voice);
    static void Change(std::uint64_t id, const Voice& voice);  // all but clip and position
    static void Stop(std::uint64_t id);                        // unless it has ended by itself
};

}  // namespace Vandrel
