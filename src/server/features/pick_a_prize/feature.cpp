#include "core/feature.h"

namespace Vandrel::Server {

void PickAPrizeFeature(Registration&) {}

}  // namespace Vandrel::Server
