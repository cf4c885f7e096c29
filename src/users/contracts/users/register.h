#pragma once

#include "streams/observable.h"

namespace Vandrel::Users {

void RegisterUsers();  // the classes that templates name, and what the accounts provide; called by their wiring

Observable<Unit> LoginWithEmail(const std::string& email);  // past the login screen, for tools
Observable<Unit> RenewSession();                            // a new token for whoever plays

}  // namespace Vandrel::Users
