#pragma once

namespace Vandrel::Store {

void RegisterStore();  // the classes that templates name, and what the feature provides; called by its wiring

}  // namespace Vandrel::Store
