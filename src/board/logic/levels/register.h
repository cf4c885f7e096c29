#pragma once

namespace Vandrel::Board {

void RegisterLevels();  // levels, maps, stars, and where the player starts

}  // namespace Vandrel::Board
