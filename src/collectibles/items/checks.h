#pragma once

namespace Vandrel::Collectibles {

void RegisterPieceChecks();  // of the pieces' templates and texts

}  // namespace Vandrel::Collectibles
