#pragma once

#include <string>

namespace Vandrel::Translation {

// What a server calls something that players read: the text of a key, or else the words as they are.
std::string TranslateName(const std::string& name);

}  // namespace Vandrel::Translation
