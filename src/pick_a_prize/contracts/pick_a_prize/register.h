#pragma once

namespace Vandrel::PickAPrize {

void RegisterPickAPrize();  // the classes that templates name, and what the feature provides; called by its wiring

}  // namespace Vandrel::PickAPrize
