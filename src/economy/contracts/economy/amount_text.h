#pragma once

namespace Vandrel::Economy {

std::string AmountText(std::int64_t amount);  // 2450: "2,450", as the player's language writes it

}  // namespace Vandrel::Economy
