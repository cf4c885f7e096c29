#include "store/register.h"

namespace Vandrel::Store {

void RegisterStore() {}

}  // namespace Vandrel::Store
