#include "leagues/register.h"

namespace Vandrel::Leagues {

void RegisterLeagues() {}

}  // namespace Vandrel::Leagues
