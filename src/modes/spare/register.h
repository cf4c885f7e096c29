#pragma once

// Let templates name what no screen of the game has.
namespace Vandrel::Modes {

namespace RescueRush {
void RegisterSpare();
}
namespace TempleTrial {
void RegisterSpare();
}

}  // namespace Vandrel::Modes
