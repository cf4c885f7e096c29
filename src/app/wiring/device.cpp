#include "wiring.h"

#include "device/register.h"

static const Wiring device("device", [] { Vandrel::Device::RegisterDevice(); });
