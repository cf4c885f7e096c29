#include "engine/scene.h"
#include "views/register.h"
#include "views/screen/board_navigator.h"

namespace Vandrel::Board {

void RegisterBoardScreen() {
    Classes::Component<BoardNavigator>("BoardNavigator");
    Classes::Component<BoardFinishView>("BoardFinishView");
    Classes::Component<GameplayView>("GameplayView");
    Classes::Component<GameplayPopupAndViews>("GameplayPopupAndViews");
    Classes::Component<ExitGamePopupView>("ExitGamePopupView");
}

}  // namespace Vandrel::Board
