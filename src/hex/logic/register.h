#pragma once

namespace Vandrel::Hex {

// Tells the DependencyManager how the rules are made. What they need of others must be registered, too: the gateways of
// hex/gateways.h, IHexMainViewNavigator, and services of the board, the economy and the backend.
void RegisterRules();
// From here on the rules listen to what happens on the map.
void StartRules();

}  // namespace Vandrel::Hex
