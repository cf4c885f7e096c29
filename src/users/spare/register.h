#pragma once

namespace Vandrel::Users {

// Lets templates name what no screen of the game has.
void RegisterSpare();

}  // namespace Vandrel::Users
