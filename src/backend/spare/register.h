#pragma once

namespace Vandrel {

// Lets templates name what no screen of the game has.
void RegisterSpareOfBackend();

}  // namespace Vandrel
