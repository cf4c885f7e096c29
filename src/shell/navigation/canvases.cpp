#include "shell/canvases.h"

#include "engine/graphics.h"

namespace Vandrel::Shell {

Ref<SceneObject> CanvasProvider::CreateCanvasSystem(const std::string& id, const std::string& canvasName, int sortOrder) {
    static std::map<std::string, Ref<SceneObject>> canvases;
    Ref<SceneObject>& canvas = canvases[id];
    if (!canvas) {
        canvas = SceneObject::Create(canvasName);
        canvas->StretchOverParent();
        canvas->Add<Canvas>()->SetOrder(sortOrder);
    }
    return canvas;
}

Ref<SceneObject> CanvasUtilities::GetOrInstantiateCanvas(const std::string& id) {
    struct Known {
        const char *id, *name;
        int order;
    };
    constexpr Known known[] = {
        {"screens", "ScreensCanvas", 0}, {"popups", "PopupsCanvas", 100}, {"loader", "LoaderCanvas", 300}, {"views", "ViewsCanvas", 0}};
    for (const Known& one : known)
        if (id == one.id) return CanvasProvider::CreateCanvasSystem(id, one.name, one.order);
    return CanvasProvider::CreateCanvasSystem(id, id + "Canvas", 0);
}

}  // namespace Vandrel::Shell
