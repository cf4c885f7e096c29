#pragma once

#include "streams/observable.h"

namespace Vandrel::Users {

void RegisterUsers();  // the classes that templates name, and what the accounts provide; called by their wiring

Observable<Unit> LoginWithEmail(const std::string& email);  // past the login screen, for tools

}  // namespace Vandrel::Users
