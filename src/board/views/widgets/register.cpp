#include "board/views.h"

#include "engine/scene.h"
#include "views/register.h"
#include "views/widgets/common.h"
#include "views/widgets/decorations.h"
#include "views/widgets/feedback_view.h"
#include "views/widgets/results.h"
#include "views/widgets/rising_sun.h"
#include "views/widgets/roll.h"

namespace Vandrel::Board {

void RegisterBoardWidgets() {
    Classes::Component<DisableCanvasOnHide>("DisableCanvasOnHide");
    Classes::Component<DisableGameObjectOnHide>("DisableGameObjectOnHide");
    Classes::Component<PlayButtonSoundOnClick>("PlayButtonSoundOnClick");
    Classes::Component<PlayDashboardMusicWhenAdsSpaceClosed>("PlayDashboardMusicWhenAdsSpaceClosed");
    Classes::Component<PlaySoundWhenKeyAnimation>("PlaySoundWhenKeyAnimation");
    Classes::Component<RisingSun>("RisingSun");
    Classes::Component<MushroomView>("MushroomView");
    Classes::Component<CollectMushroomView>("CollectMushroomView");
    Classes::DataAsset<MushroomTravelConfig>("MushroomTravelConfig");
    Classes::Component<FlagView>("FlagView");
    Classes::DataAsset<GameplayPrefabProvider>("GameplayPrefabProvider");
    Classes::Component<FeedbackView>("FeedbackView");
    Classes::Component<CollectLeaguePointsView>("CollectLeaguePointsView");
    Classes::Component<DisplaySlotHint>("DisplaySlotHint");
    Classes::Component<ResultMainView>("ResultMainView");
    Classes::Component<ResultMazeView>("ResultMazeView");
    Classes::Component<ResultForestMushroomCounter>("ResultForestMushroomCounter");
    Classes::Component<RollView>("RollView");
    Classes::Component<DragVertical>("DragVertical");
    Classes::Component<DiceView>("DiceView");
    Classes::Component<DiceController>("DiceController");
    Classes::Component<AnimatorBySwipeType>("AnimatorBySwipeType");
    Classes::Component<DiceResultFeedbackView>("DiceResultFeedbackView");
}

void RegisterBoardViews() {
    RegisterPawnAndCamera();
    RegisterTiles();
    RegisterBoardWidgets();
    RegisterBoardScreen();
}

}  // namespace Vandrel::Board
