#include "board/level_transition.h"
#include "board/signals.h"
#include "engine/scene.h"
#include "foundation/wiring.h"
#include "logic/services/cheats.h"
#include "views/register.h"
#include "views/screen/board_navigator.h"
#include "views/screen/home_racks.h"
#include "views/screen/level_transition.h"

namespace Vandrel::Board {

namespace {

void RegisterCheats() {
    namespace Services = ServiceProvider;
    Singleton<ICheatService>(Services::CheatService, [] {
        const std::shared_ptr<ITileRepository> tiles = RepositoryProvider::TileRepository();
        const auto advancePlayer = std::make_shared<AdvancePlayer>(Services::PlayerGateway(), tiles, Services::CurrentTileService(),
                                                                   Services::InitializeProgressBar(), Services::FlowPaywallGateway());
        const auto loaded = [] {
            const Ref<GameplayView> view = FindInScene<GameplayView>();
            return view && view->IsLoaded() ? view : Ref<GameplayView>();
        };
        const CheatService::Screen screen{.IsThere = [loaded] { return loaded().Present(); },
                                          .Load = [loaded] { loaded()->OnLoad(); },
                                          .Rest =
                                              [loaded] {
                                                  if (const Ref<GameplayView> view = loaded()) view->PresentIdle();
                                              }};
        return std::make_shared<CheatService>(tiles, Services::PlayerGateway(), advancePlayer, RepositoryProvider::PlayerViewRepository(),
                                              Services::CameraView(), Services::BoardService(), screen);
    });
}

}  // namespace

void RegisterBoardScreen() {
    Singleton<Shell::IOverlayTransition>(ServiceProvider::LevelTransition, [] { return std::make_shared<QlvLoadingView>(); });
    RegisterCheats();
    Classes::Component<LoaderView>("LoaderView");
    Classes::Component<BoardFinishAnimationsView>("BoardFinishAnimationsView");
    Classes::Component<GeneralResultView>("GeneralResultView");
    Classes::Component<BoardNavigator>("BoardNavigator");
    Classes::Component<BoardFinishView>("BoardFinishView");
    Classes::Component<GameplayView>("GameplayView");
    Classes::Component<GameplayPopupAndViews>("GameplayPopupAndViews");
    Classes::Component<HomeSlot>("HomeSlot");
    Classes::Component<HomeRack>("HomeRack");
    Classes::Component<HomeRacks>("HomeRacks");
    Classes::Component<ExitGamePopupView>("ExitGamePopupView");
}

}  // namespace Vandrel::Board
