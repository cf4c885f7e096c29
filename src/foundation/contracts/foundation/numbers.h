#pragma once

#include "streams/maybe.h"

namespace Vandrel {

// Texts read as values: blanks around them are allowed, anything else is not. Always with a decimal point.
Maybe<int> ParseInt(std::string_view text);
Maybe<std::int64_t> ParseLong(std::string_view text);
Maybe<double> ParseDouble(std::string_view text);
Maybe<bool> ParseBool(std::string_view text);  // "true" and "false" in any letter case

std::string Lowered(std::string_view text);  // ASCII letters only: for keys, not for what players read
std::string_view Trimmed(std::string_view text);
std::vector<std::string> Split(std::string_view text, char separator);  // empty pieces are kept
std::string ReplacedAll(std::string text, std::string_view what, std::string_view by);

}  // namespace Vandrel
