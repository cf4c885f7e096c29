#include "wiring.h"

#include "devtools/register.h"
#include "users/session_manager.h"

static const Wiring devtools("devtools", [] {
    using namespace Vandrel;
    Devtools::RegisterDevtools([] { Users::SessionManager::Default()->Logout(Users::User::ToBeLoggedUser("")); });
});
