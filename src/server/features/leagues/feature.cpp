#include "core/feature.h"

namespace Vandrel::Server {

void LeaguesFeature(Registration&) {}

}  // namespace Vandrel::Server
