#pragma once

namespace Vandrel::Missions {

void RegisterMissions();  // the classes that templates name, and what the feature provides; called by its wiring

}  // namespace Vandrel::Missions
