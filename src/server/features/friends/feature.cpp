#include "core/feature.h"

namespace Vandrel::Server {

void FriendsFeature(Registration&) {}

}  // namespace Vandrel::Server
