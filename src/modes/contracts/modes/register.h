#pragma once

// Called by the wiring of each mode.
namespace Vandrel::Modes::Roulettes {

void RegisterRoulettes();  // the classes that templates name, the actions and services, and `spin` for tours

}  // namespace Vandrel::Modes::Roulettes

namespace Vandrel::Modes::AnotherChance {

void RegisterAnotherChance();

}  // namespace Vandrel::Modes::AnotherChance

namespace Vandrel::Modes::RescueRush {

void RegisterRescueRush();

}  // namespace Vandrel::Modes::RescueRush

namespace Vandrel::Modes::TempleTrial {

void RegisterTempleTrial();
// For tours. crack: sends the hidden code; crack wrong: a row in which every gem is in the wrong place; crack never: such
// rows until none is left.
void AddCrackCommand();

}  // namespace Vandrel::Modes::TempleTrial
