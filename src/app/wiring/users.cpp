#include "wiring.h"

#include "users/register.h"

static const Wiring users("users", [] { Vandrel::Users::RegisterUsers(); });
