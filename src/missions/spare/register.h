#pragma once

namespace Vandrel::Missions {

// Lets templates name what no screen of the game has.
void RegisterSpare();

}  // namespace Vandrel::Missions
