#pragma once

#include <string>

namespace Vandrel::Translation {

// What a server calls something that players read: the text of a key, or else the words as they are.
std::string TranslateName(const std::string& name);
bool HasText(const std::string& key);  // in the player's language or English

}  // namespace Vandrel::Translation
