#pragma once

#include <string>

namespace Vandrel::Server {

// To call before the player data is opened. A damaged file is put aside, and the copy that the last good start left takes
// its place, as it does when the file is missing or empty; without one the data begins anew. After a good start the copy is
// renewed. True: the copy is in use.
bool MendPlayerData(const std::string& file);

}  // namespace Vandrel::Server
