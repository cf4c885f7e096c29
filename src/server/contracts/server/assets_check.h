#pragma once

#include "json/value.h"

namespace Vandrel::Server {

// What a server would complain of in the game's assets: at its start, or once somebody asks for the questions.
std::vector<JsonError> FaultsInAssets(const std::string& assets);

}  // namespace Vandrel::Server
