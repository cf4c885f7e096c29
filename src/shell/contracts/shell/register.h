#pragma once

namespace Vandrel::Shell {

void RegisterShell();  // the classes that templates name, and what the shell provides; called by its wiring

}  // namespace Vandrel::Shell
