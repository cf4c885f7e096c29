#pragma once

namespace Vandrel::Ui {

// Lets templates name what no screen of the game has.
void RegisterSpare();
void RegisterKeyboard();  // parts of it
void RegisterEffects();

}  // namespace Vandrel::Ui
