#pragma once

#include "foundation/accessor.h"
#include "shell/transition.h"

namespace Vandrel::ServiceProvider {
// A curtain closes over the board, the level's map is put behind it, and it opens again. Leaving takes no time.
inline constexpr Accessor<Shell::IOverlayTransition> LevelTransition{"ServiceProvider.LevelTransition"};
}  // namespace Vandrel::ServiceProvider
