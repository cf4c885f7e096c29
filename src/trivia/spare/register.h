#pragma once

namespace Vandrel::Trivia {

// Lets templates name what no screen of the game has.
void RegisterSpare();

}  // namespace Vandrel::Trivia
