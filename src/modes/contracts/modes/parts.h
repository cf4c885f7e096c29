#pragma once

// What the wiring makes of the game modes.
namespace Vandrel::Modes::Roulettes {

void RegisterRoulettes();  // the classes that templates name, the actions and services
void AddSpinCommand();     // for tours: spin

}  // namespace Vandrel::Modes::Roulettes

namespace Vandrel::Modes::AnotherChance {

void RegisterAnotherChance();

}  // namespace Vandrel::Modes::AnotherChance

namespace Vandrel::Modes::RescueRush {

void RegisterRescueRush();

}  // namespace Vandrel::Modes::RescueRush

namespace Vandrel::Modes::TempleTrial {

void RegisterTempleTrial();
void AddCrackCommand();  // for tours: crack [wrong]

}  // namespace Vandrel::Modes::TempleTrial
