#pragma once

namespace Vandrel::Leagues {

// Lets templates name what no screen of the game has.
void RegisterSpare();

}  // namespace Vandrel::Leagues
