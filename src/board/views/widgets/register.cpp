#include "board/register.h"

#include "engine/scene.h"
#include "spare/register.h"
#include "views/movement/league_points.h"
#include "views/register.h"
#include "views/widgets/common.h"

namespace Vandrel::Board {

void RegisterBoardWidgets() {
    Classes::Component<DisableGameObjectOnHide>("DisableGameObjectOnHide");
    Classes::Component<BoardNumberView>("BoardNumberView");
    Classes::Component<CollectLeaguePointsView>("CollectLeaguePointsView");
}

void RegisterBoardViews() {
    RegisterPawnAndCamera();
    RegisterTiles();
    RegisterBoardWidgets();
    RegisterBoardScreen();
    RegisterSpare();
}

}  // namespace Vandrel::Board
