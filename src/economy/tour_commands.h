#pragma once

namespace Vandrel::Economy {

// Steps of tours:
//     earn coins 50, spend lives 5        by the road that the game's own changes take
//     chest CHEST_L coins 90 lives 1      the popup of a reward; `dismissed` waits until it was claimed
//     gate                                asks whether a level may start; `gate yes` waits for that answer
void AddEconomyCommands();

}  // namespace Vandrel::Economy
