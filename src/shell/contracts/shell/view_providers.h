#pragma once

#include "engine/template.h"
#include "shell/canvases.h"
#include "shell/navigation_service.h"

namespace Vandrel::Shell {

// Views lie as templates under assets/Views, named after the view. Makes one on one of the canvases; it comes up inactive once
// the navigation service hands it out.
template <class T>
Ref<T> MakeView(const std::string& viewName, const char* canvas = "views") {
    return InstantiateAs<T>("Views/" + viewName, CanvasUtilities::GetOrInstantiateCanvas(canvas));
}

// For wiring files:  AddView<SettingsView>("SettingsView");
template <class T>
void AddView(const std::string& viewName, const char* canvas = "views") {
    NeededTemplates::Add("Views/" + viewName);
    NavigationService::AddViewProvider<T>([viewName, canvas] { return MakeView<T>(viewName, canvas); });
}

}  // namespace Vandrel::Shell
