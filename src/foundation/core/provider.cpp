#include "foundation/provider.h"

namespace Vandrel {

// Never destroyed: what it keeps may be used until the very end.
ProviderInstance& Provider::Instance() {
    static ProviderInstance& instance = *new ProviderInstance;
    return instance;
}

}  // namespace Vandrel
