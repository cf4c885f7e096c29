#include "spare/register.h"

#include "engine/scene.h"
#include "spare/tab_bar.h"

namespace Vandrel::Shell {

void RegisterSpare() {
    Classes::Component<TabBar>("TabBar");
    Classes::Component<TabBarButton>("TabBarButton");
    Classes::Component<UnityView>("UnityView");
}

}  // namespace Vandrel::Shell
