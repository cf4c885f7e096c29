#include "wiring.h"

#include "shell/register.h"

static const Wiring shell("shell", [] { Vandrel::Shell::RegisterShell(); });
