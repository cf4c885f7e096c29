#include "pick_a_prize/register.h"

namespace Vandrel::PickAPrize {

void RegisterPickAPrize() {}

}  // namespace Vandrel::PickAPrize
