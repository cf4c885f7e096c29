#pragma once

namespace Vandrel::Users {

class UsersService;

// What RegisterUsers does about screens: the classes that templates name, and the views that the navigation makes.
void RegisterAccountWidgets();
void RegisterLoginView();

std::shared_ptr<UsersService> TheUsers();  // one for all

}  // namespace Vandrel::Users
