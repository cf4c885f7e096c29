#pragma once

namespace Vandrel {

// Links are whole addresses, or paths ("/help") on the server that the game plays with.
std::string WholeLink(const std::string& link);

}  // namespace Vandrel
