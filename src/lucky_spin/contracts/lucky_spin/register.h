#pragma once

namespace Vandrel::LuckySpin {

void RegisterLuckySpin();  // the classes that templates name, and what the feature provides; called by its wiring

}  // namespace Vandrel::LuckySpin
