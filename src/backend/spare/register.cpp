#include "spare/register.h"

#include "backend/spare/visibility_by_toggle.h"
#include "engine/scene.h"

namespace Vandrel {

void RegisterSpareOfBackend() { Classes::Component<VisibilityByToggle>("VisibilityByToggle"); }

}  // namespace Vandrel
