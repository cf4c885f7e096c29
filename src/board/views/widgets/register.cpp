#include "board/views.h"

#include "engine/scene.h"
#include "spare/register.h"
#include "views/register.h"
#include "views/widgets/common.h"
#include "views/widgets/dice_result.h"
#include "views/widgets/feedback_view.h"
#include "views/widgets/rising_sun.h"

namespace Vandrel::Board {

void RegisterBoardWidgets() {
    Classes::Component<DisableGameObjectOnHide>("DisableGameObjectOnHide");
    Classes::Component<RisingSun>("RisingSun");
    Classes::Component<FeedbackView>("FeedbackView");
    Classes::Component<CollectLeaguePointsView>("CollectLeaguePointsView");
    Classes::Component<DiceResultFeedbackView>("DiceResultFeedbackView");
}

void RegisterBoardViews() {
    RegisterPawnAndCamera();
    RegisterTiles();
    RegisterBoardWidgets();
    RegisterBoardScreen();
    RegisterSpare();
}

}  // namespace Vandrel::Board
