#include "missions/register.h"

namespace Vandrel::Missions {

void RegisterMissions() {}

}  // namespace Vandrel::Missions
