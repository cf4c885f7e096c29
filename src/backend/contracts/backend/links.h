#pragma once

namespace Vandrel {

// Links are whole addresses, or paths ("/help") on the server that the game plays with.
std::string WholeLink(const std::string& link);

// Where players rate and update the game. Only phones have a store that opens by itself; empty: there is no such page.
std::string AppPage();

}  // namespace Vandrel
