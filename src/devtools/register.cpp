#include "devtools/register.h"

namespace Vandrel::Devtools {

void RegisterDevtools() {}

}  // namespace Vandrel::Devtools
