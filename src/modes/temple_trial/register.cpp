#include "modes/parts.h"

namespace Vandrel::Modes::TempleTrial {

void RegisterTempleTrial() {}

}  // namespace Vandrel::Modes::TempleTrial
