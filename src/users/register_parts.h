#pragma once

namespace Vandrel::Users {

// What RegisterUsers does about screens: the classes that templates name, and the views that the navigation makes.
void RegisterAccountWidgets();
void RegisterLoginView();

}  // namespace Vandrel::Users
