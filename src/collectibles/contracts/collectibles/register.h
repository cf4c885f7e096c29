#pragma once

namespace Vandrel::Collectibles {

void RegisterCollectibles();  // the classes that templates name, and what the feature provides; called by its wiring

}  // namespace Vandrel::Collectibles
