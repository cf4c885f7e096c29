#pragma once

namespace Vandrel::Economy {

// As the player's language writes it.
std::string AmountText(std::int64_t amount);  // 2450: "2,450"
std::string MoneyText(std::int64_t cents);    // of dollars. 199: "$1.99", 500: "$5"

}  // namespace Vandrel::Economy
