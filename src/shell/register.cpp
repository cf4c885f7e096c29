#include "shell/register.h"

#include "engine/scene.h"
#include "foundation/event.h"
#include "foundation/wiring.h"
#include "navigation/error_popup.h"
#include "shell/tab_bar.h"
#include "shell/transitions.h"

namespace Vandrel::Shell {

void RegisterShell() {
    Classes::Component<ViewTransitionConfig>("ViewTransitionConfig");
    Classes::Component<UnityView>("UnityView");
    Classes::Component<TabBarButton>("TabBarButton");
    Classes::Component<TabBar>("TabBar");
    Singleton<ErrorPopupProvider>(ServiceProvider::ErrorPopupProvider, [] { return std::make_shared<ErrorPopupProvider>(EventsProvider::NotifyEvent()); });
}

}  // namespace Vandrel::Shell
