#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Vandrel::Server {

std::string LowerCase(std::string_view text);  // of the letters a to z
std::string DateText(std::int64_t ticks);      // 2024-01-31T00:00:00Z
std::int64_t UnixMilliseconds(std::int64_t ticks);

}  // namespace Vandrel::Server
