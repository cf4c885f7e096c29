#pragma once

#include "streams/time.h"

namespace Vandrel {

DateTime LocalNow();  // what the device's clock on the wall shows

}  // namespace Vandrel
