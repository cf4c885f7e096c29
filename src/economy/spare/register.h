#pragma once

namespace Vandrel::Economy {

// Offers what no screen of the game asks for.
void RegisterSpare();

}  // namespace Vandrel::Economy
