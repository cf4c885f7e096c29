#include "spare/register.h"

#include "engine/scene.h"
#include "shell/view_providers.h"
#include "spare/missions_by_tag.h"
#include "spare/news_popups.h"

namespace Vandrel::Missions {

void RegisterSpare() {
    Classes::Component<ByTag::PlatformMission>("PlatformMission");
    Classes::Component<ByTag::PlatformMissions>("PlatformMissions");
    Classes::Component<ByTag::PlatformMissionsButton>("PlatformMissionsButton");
    Classes::Component<MissionsReadyPopupView>("MissionsReadyPopupView");
    Classes::Component<ThemedMissionsPopupView>("ThemedMissionsPopupView");
    Shell::AddView<MissionsReadyPopupView>("MissionsReadyPopupView", "popups");
    Shell::AddView<ThemedMissionsPopupView>("ThemedMissionsPopupView", "popups");
}

}  // namespace Vandrel::Missions
