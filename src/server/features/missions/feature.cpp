#include "core/feature.h"

namespace Vandrel::Server {

void MissionsFeature(Registration&) {}

}  // namespace Vandrel::Server
