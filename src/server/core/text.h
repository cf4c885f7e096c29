#pragma once

#include "json/value.h"

#include <cstdint>
#include <string_view>

namespace Vandrel::Server {

std::string LowerCase(std::string_view text);  // of the letters a to z
std::string DateText(std::int64_t ticks);      // 2024-01-31T00:00:00Z
std::int64_t UnixMilliseconds(std::int64_t ticks);
std::string Replaced(std::string text, std::string_view what, std::string_view with);  // all of them

// One of Server/texts.json, as players with this language read it; else in English.
std::string InLanguage(const JsonValue& text, const std::string& language);

}  // namespace Vandrel::Server
