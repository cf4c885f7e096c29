#pragma once

namespace Vandrel::Analytics {

// The hub with its services, what is known of the player, and who listens to the game's events; called by its wiring.
void RegisterAnalytics();

}  // namespace Vandrel::Analytics
