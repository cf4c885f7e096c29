#pragma once

namespace Vandrel::Ui {

void RegisterUi();  // the classes that templates name, and what screens and popups provide; called by their wiring

void RegisterWidgets();  // of these, what templates below assets/UI are made of: enough for the tests of most screens

}  // namespace Vandrel::Ui
