#include "collectibles/register.h"

namespace Vandrel::Collectibles {

void RegisterCollectibles() {}

}  // namespace Vandrel::Collectibles
