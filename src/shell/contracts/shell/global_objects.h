#pragma once

#include "shell/canvases.h"
#include "shell/navigator.h"

namespace Vandrel::Shell {

// The objects of the entry scene.
class UnityGlobalObjectsProvider {
public:
    static void SetMainNavigator(const Ref<Navigator>& navigator);
    static Ref<Navigator> GetMainNavigator();
    static void SetCanvas(const Ref<SceneObject>& canvas);
    static Ref<SceneObject> GetCanvas();
};

}  // namespace Vandrel::Shell
