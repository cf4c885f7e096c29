#pragma once

// Stars that a level asks for before the pawn may walk on, as the board and the tile's widget speak of them on the bus.
namespace Vandrel::Hex {

struct PaywallClickedEvent {
    int LevelNumber = 0;
};
struct UnlockPaywallEvent {
    int LevelNumber = 0;
};
struct UnlockPaywallFinishedEvent {};  // its animation has been played

}  // namespace Vandrel::Hex
