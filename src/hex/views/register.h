#pragma once

namespace Vandrel::Hex {

// The classes that templates name, their presenters, and what the rules ask of screens.
void RegisterViews();

}  // namespace Vandrel::Hex
