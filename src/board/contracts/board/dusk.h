#pragma once

#include "streams/broker.h"

namespace Vandrel::Board {

// What lies over the board begins to leave, and something else follows at once.
struct ScreenFollowsEvent {};
// It comes, and brings a darkness of its own.
struct ScreenDarkensEvent {};

// The board stays dark meanwhile, or it would flash up between the two.
inline void StayDark() { MessageBroker::Default().Publish(ScreenFollowsEvent()); }
inline void GrowLight() { MessageBroker::Default().Publish(ScreenDarkensEvent()); }

}  // namespace Vandrel::Board
