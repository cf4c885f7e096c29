#pragma once

namespace Vandrel {

// Logs a setting whose text hasn't the form that its reader wants: once, though it is read again and again.
void TellUnreadable(const std::string& key, const std::string& text);

}  // namespace Vandrel
