#pragma once

namespace Vandrel::Hex {

void RegisterHex();  // the classes that templates name, and what the feature provides; called by its wiring

// For tours: touches the next tile of the level that is open, as somebody who wants all stars. False: there is none, or it
// can't be touched now.
bool StepOnHexMap();

}  // namespace Vandrel::Hex
