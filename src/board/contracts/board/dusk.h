#pragma once

#include "streams/broker.h"

namespace Vandrel::Board {

// What lies over the board begins to leave, and something else follows at once.
struct ScreenFollowsEvent {};

// The board stays dark meanwhile, or it would flash up between the two.
inline void StayDark() { MessageBroker::Default().Publish(ScreenFollowsEvent()); }

}  // namespace Vandrel::Board
