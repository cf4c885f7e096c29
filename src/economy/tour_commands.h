#pragma once

namespace Vandrel::Economy {

// Steps of tours:
//     earn coins 50, spend lives 5        by the road that the game's own changes take
//     chest CHEST_L coins 90 lives 1      the popup of a reward; `dismissed` waits until it was claimed
//     gate                                asks whether a level may start; `gate yes` waits for that answer
//     ledger coins 200 lives 1            waits until the server has these amounts; `ledger`: those that the game believes in
//     twice "Buy"                         two taps in one frame
void AddEconomyCommands();

}  // namespace Vandrel::Economy
