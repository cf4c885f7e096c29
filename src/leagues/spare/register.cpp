#include "spare/register.h"

#include "engine/scene.h"
#include "spare/collecting.h"
#include "spare/messages.h"
#include "spare/scroll_snap.h"

namespace Vandrel::Leagues {

void RegisterSpare() {
    Classes::Component<CollectRewardsPopupWidget>("CollectRewardsPopupWidget");
    Classes::Component<ErrorPopupView>("ErrorPopupView");
    Classes::Component<LeaderBoardsToastView>("LeaderBoardsToastView");
    Classes::Component<LeaderBoardsTutorialView>("LeaderBoardsTutorialView");
    Classes::Component<PlatformCollectRewardsWidget>("PlatformCollectRewardsWidget");
    Classes::Component<ScrollSnapBehaviour>("ScrollSnapBehaviour");
    Classes::Component<SimpleShowRewardsComponent>("SimpleShowRewardsComponent");
}

}  // namespace Vandrel::Leagues
