#pragma once

namespace Vandrel::Device {

// What a notification that the player opened is about. The names are part of what is sent.
enum class DeepLinkNotifactionType { GENERIC, PLAY_MATCH, PLAY_MATCH_LOCAL, POKE, MATCH_REMINDER };
inline const char* NameOf(DeepLinkNotifactionType type) {
    constexpr const char* Names[] = {"GENERIC", "PLAY_MATCH", "PLAY_MATCH_LOCAL", "POKE", "MATCH_REMINDER"};
    return Names[static_cast<int>(type)];
}

}  // namespace Vandrel::Device
