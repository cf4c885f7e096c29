#pragma once

namespace Vandrel::Devtools {

void RegisterDevtools();  // the classes that templates name, and what the feature provides; called by its wiring

}  // namespace Vandrel::Devtools
