#pragma once

#include "engine/scene.h"
#include "shell/canvases.h"
#include "shell/navigation_service.h"

namespace Vandrel::Shell {

// Views lie as templates under assets/Views, named after the view.
class ViewSettingsProvider {
public:
    static TemplateRef GetViewPrefab(const std::string& viewName);  // none if there is no such template
};

// Makes a view of its template on one of the canvases; it comes up inactive once the navigation service hands it out.
template <class T>
Ref<T> MakeView(const std::string& viewName, const char* canvas = "views") {
    return InstantiateAs<T>("Views/" + viewName, CanvasUtilities::GetOrInstantiateCanvas(canvas));
}

// For wiring files:  AddView<SettingsView>("SettingsView");
template <class T>
void AddView(const std::string& viewName, const char* canvas = "views") {
    NavigationService::AddViewProvider<T>([viewName, canvas] { return MakeView<T>(viewName, canvas); });
}

}  // namespace Vandrel::Shell
