#include "hex/register.h"

namespace Vandrel::Hex {

void RegisterHex() {}

}  // namespace Vandrel::Hex
