#include "start/view_context.h"

#include "shell/boot.h"
#include "shell/canvases.h"
#include "shell/global_objects.h"
#include "shell/navigation_service.h"
#include "shell/transitions.h"

namespace Vandrel::Shell {

// One frame later, so that it doesn't leave while it is still arriving.
void ApplicationEntryView::DidAppear() {
    NextFrame().ContinueWith(Boot::Finished()).Subscribe(Appearance(), [this] { _navigateToLoading->Execute(navigator); });
}

void ViewContext::Initialize() {
    UnityGlobalObjectsProvider::SetCanvas(CanvasUtilities::GetOrInstantiateScreenCanvas());
    const Ref<ApplicationEntryView> entry = NavigationService::GetOrCreateInstance<ApplicationEntryView>();
    entry->DoOnUnLoad([](const Ref<View>&) { NavigationService::RemoveInstance<ApplicationEntryView>(); });
    const Ref<Navigator> navigator = CreateNavigator(entry);
    UnityGlobalObjectsProvider::SetMainNavigator(navigator);
    navigator->StartNavigation();
}

Ref<Navigator> ViewContext::CreateNavigator(const Ref<View>& applicationEntryView) {
    return Navigator::WithRootView(applicationEntryView)
        .DefaultNavigationTransition(std::make_shared<TransitionAppear>())
        .DefaultOverlayTransition(std::make_shared<TransitionAppear>())
        .Canvas(CanvasUtilities::GetOrInstantiateScreenCanvas())
        .OverlayParentTransform(CanvasUtilities::GetOrInstantiatePopupCanvas())
        .Build();
}

}  // namespace Vandrel::Shell
