#pragma once

namespace Vandrel::Leagues {

void RegisterLeagues();  // the classes that templates name, and what the feature provides; called by its wiring

}  // namespace Vandrel::Leagues
