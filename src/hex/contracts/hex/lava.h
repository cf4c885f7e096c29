#pragma once

// Lava that rises while a level is played, and the offer of more time once it has caught the cat.
namespace Vandrel::Hex {

enum class HexTimerAnotherChanceOption { Accepted, Refused };

struct HexLevelTimerUpdatedEvent {};  // it has risen a little
struct ShowingAnotherChance {};
struct EndShowingAnotherChance {
    HexTimerAnotherChanceOption Choice = HexTimerAnotherChanceOption::Refused;
};
struct HexGainMoreTimeEvent {};  // it falls back

}  // namespace Vandrel::Hex
