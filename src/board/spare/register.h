#pragma once

namespace Vandrel::Board {

// Lets templates name what no screen of the game has.
void RegisterSpare();

}  // namespace Vandrel::Board
