#pragma once

#include "economy/hud.h"

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Subject<int>> OnReplayTileClicked{"ServiceProvider.OnReplayTileClicked"};   // the level to be played again
inline constexpr Accessor<Subject<Unit>> OnPlayerInitialized{"ServiceProvider.OnPlayerInitialized"};  // the next board places the pawn anew
}  // namespace Vandrel::ServiceProvider
