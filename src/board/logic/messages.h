#pragma once

#include "streams/broker.h"

namespace Vandrel::Board {

// What the board's parts tell one another, through MessageBroker::Default().
struct ReplayRequested {
    int Level = 0;  // won before, and tapped
};
struct PlayerInitialized {};  // another player, or the same one as the server knows it: the next board places the pawn anew

}  // namespace Vandrel::Board
