#pragma once

namespace Vandrel::Hex {

void RegisterHex();  // the classes that templates name, and what the feature provides; called by its wiring

}  // namespace Vandrel::Hex
