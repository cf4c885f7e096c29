#pragma once

#include "engine/object.h"

namespace Vandrel::Shell {

// Canvases by id, each made when it is first asked for: what a later request says of a canvas that is there counts no
// more. "screens" (0), "popups" (100) and "loader" (300) lie over one another; "views" is where new views wait.
class CanvasProvider {
public:
    static Ref<SceneObject> CreateCanvasSystem(const std::string& id, const std::string& canvasName, int sortOrder);
};

Ref<SceneObject> GetCanvasObject(const std::string& id);

}  // namespace Vandrel::Shell
