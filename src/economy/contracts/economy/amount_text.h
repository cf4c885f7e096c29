#pragma once

namespace Vandrel::Economy {

// As the player's language writes it.
std::string AmountText(std::int64_t amount);  // 2450: "2,450"
std::string MoneyText(std::int64_t cents);    // of dollars. 199: "$1.99", 500: "$5"

// What stands beside a resource's picture: "x3", and of time without advertisements "7 days" or "2 h".
std::string QuantityText(const std::string& resource, std::int64_t amount, const char* times = "x");

}  // namespace Vandrel::Economy
