#pragma once

namespace Vandrel::Timing {

// Lets templates name what no screen of the game has.
void RegisterSpare();

}  // namespace Vandrel::Timing
