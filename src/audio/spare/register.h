#pragma once

namespace Vandrel::Audio {

// Lets templates name what no screen of the game has.
void RegisterSpare();

}  // namespace Vandrel::Audio
