#pragma once

#include "engine/object.h"

namespace Vandrel::Shell {

// A view that a transition moved, shrank or faded lies over its parent again, as large and opaque as it was made. What
// still moves it stops.
void PutAtRest(const Ref<SceneObject>& view);

}  // namespace Vandrel::Shell
