/*
 * Holds the main navigator and the canvas for the whole process. Both are empty until they are
 * set, and setting one again replaces it.
 */
#include "shell/global_objects.h"

namespace Vandrel::Shell {
namespace {
struct Globals {
    Ref<Navigator> navigator;
    Ref<SceneObject> canvas;
};
// Built on first use, so it is ready whoever calls first.
Globals& The() {
    static Globals globals;
    return globals;
}
}  // namespace

void UnityGlobalObjectsProvider::SetMainNavigator(const Ref<Navigator>& navigator) { The().navigator = navigator; }
Ref<Navigator> UnityGlobalObjectsProvider::GetMainNavigator() { return The().navigator; }
void UnityGlobalObjectsProvider::SetCanvas(const Ref<SceneObject>& canvas) { The().canvas = canvas; }
Ref<SceneObject> UnityGlobalObjectsProvider::GetCanvas() { return The().canvas; }

}  // namespace Vandrel::Shell
