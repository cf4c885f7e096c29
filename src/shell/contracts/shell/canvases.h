#pragma once

#include "engine/object.h"

namespace Vandrel::Shell {

// Canvases by id, each made when it is first asked for: what a later request says of a canvas that is there counts no
// more. "screens" (0), "popups" (100) and "loader" (300) lie over one another; "views" is where new views wait.
class CanvasProvider {
public:
    static Ref<SceneObject> CreateCanvasSystem(const std::string& id, const std::string& canvasName, int sortOrder);
};

// CanvasBuilder::GetCanvas().WithId("ads").WithName("Ads").WithSortOrder(400).Create()
class CanvasBuilder {
public:
    static CanvasBuilder GetCanvas() { return {}; }
    CanvasBuilder& WithId(std::string id) { return _id = std::move(id), *this; }
    CanvasBuilder& WithName(std::string name) { return _name = std::move(name), *this; }
    CanvasBuilder& WithSortOrder(int sortOrder) { return _sortOrder = sortOrder, *this; }
    Ref<SceneObject> Create() const { return CanvasProvider::CreateCanvasSystem(_id, _name, _sortOrder); }

private:
    std::string _id = "default", _name = "Default Canvas";
    int _sortOrder = 0;
};

class CanvasUtilities {
public:
    static Ref<SceneObject> GetOrInstantiateCanvas(const std::string& id);
    static Ref<SceneObject> GetOrInstantiateScreenCanvas() { return GetOrInstantiateCanvas("screens"); }
    static Ref<SceneObject> GetOrInstantiatePopupCanvas() { return GetOrInstantiateCanvas("popups"); }
    static Ref<SceneObject> GetOrInstantiateLoaderCanvas() { return GetOrInstantiateCanvas("loader"); }
};

}  // namespace Vandrel::Shell
