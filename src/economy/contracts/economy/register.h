#pragma once

namespace Vandrel::Economy {

void RegisterEconomy();  // the classes that templates name, and what the economy provides; called by its wiring

}  // namespace Vandrel::Economy
