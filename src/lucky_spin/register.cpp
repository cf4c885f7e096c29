#include "lucky_spin/register.h"

namespace Vandrel::LuckySpin {

void RegisterLuckySpin() {}

}  // namespace Vandrel::LuckySpin
