#pragma once

#include "engine/object.h"

namespace Vandrel::Ui {

// Gives an object and all below it the places of another one's, matched by name.
void RestoreHierarchyTransforms(const Ref<SceneObject>& target, const Ref<SceneObject>& source);

}  // namespace Vandrel::Ui
