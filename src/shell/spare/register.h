#pragma once

namespace Vandrel::Shell {

// Lets templates name what no screen of the game has.
void RegisterSpare();

}  // namespace Vandrel::Shell
