#include "core/feature.h"

namespace Vandrel::Server {

void CollectiblesFeature(Registration&) {}

}  // namespace Vandrel::Server
