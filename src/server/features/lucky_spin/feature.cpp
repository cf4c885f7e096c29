#include "core/feature.h"

namespace Vandrel::Server {

void LuckySpinFeature(Registration&) {}

}  // namespace Vandrel::Server
