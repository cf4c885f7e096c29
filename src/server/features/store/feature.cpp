#include "core/feature.h"

namespace Vandrel::Server {

void StoreFeature(Registration&) {}

}  // namespace Vandrel::Server
