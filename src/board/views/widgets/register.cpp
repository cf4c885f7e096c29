#include "board/views.h"

#include "backend/accessors.h"
#include "board/levels.h"
#include "collectibles/pawn_skin.h"
#include "engine/scene.h"
#include "foundation/wiring.h"
#include "views/movement/board_effects.h"
#include "views/movement/camera_view.h"
#include "views/tiles/choose_path.h"
#include "views/tiles/finish_tile.h"
#include "views/tiles/level_call_to_action.h"
#include "views/tiles/level_stars.h"
#include "views/tiles/trivia_board_view.h"
#include "views/widgets/common.h"
#include "views/widgets/decorations.h"
#include "views/widgets/rising_sun.h"
#include "views/widgets/roll.h"

namespace Vandrel::Board {
namespace {

template <class View>
void PresentSkins(bool isUser) {
    Classes::Presenter<View>([isUser](const Ref<View>& view) -> std::shared_ptr<void> {
        using namespace ServiceProvider;
        if (!AccessorTable::Provided(CollectibleWidgetProvider.Name()) || !AccessorTable::Provided(PawnSkinGateway.Name())) return nullptr;
        return std::make_shared<PlayerSkinPresenter>(
            view, [](const std::string& pawnId) { return CollectibleWidgetProvider()->InstantiateWidget(pawnId); }, ServiceProvider::Feature(), isUser,
            [] { return PawnSkinGateway()->GetPawnSkinIdForCurrentUser(); });
    });
}

void RegisterPresenters() {
    PresentSkins<PlayerSkinView>(true);
    PresentSkins<OpponentSkinView>(false);
    Classes::Presenter<UnityBonusLevelWidget>([](const Ref<UnityBonusLevelWidget>& view) {
        return std::make_shared<BonusLevelWidgetPresenter>(view, ServiceProvider::LevelService(), ServiceProvider::PlayerGateway(), ServiceProvider::Feature());
    });
}

}  // namespace

void RegisterBoardViews() {
    RegisterPresenters();
    using std::make_shared;
    Singleton<CameraViewSlot>(ServiceProvider::CameraView, [] { return make_shared<CameraViewSlot>(); });
    Singleton<Board::PlayerViewRepository>(RepositoryProvider::PlayerViewRepository, [] { return make_shared<Board::PlayerViewRepository>(); });
    ServiceProvider::TileAlphaUpdater.Provide([] { return make_shared<Board::TileAlphaUpdater>(); });
    ServiceProvider::TileColorUpdater.Provide([] { return make_shared<Board::TileColorUpdater>(); });

    Classes::Component<PlayerView>("PlayerView");
    Classes::Component<PlayerSkinView>("PlayerSkinView");
    Classes::Component<OpponentSkinView>("OpponentSkinView");
    Classes::Component<LinearMovement>("LinearMovement");
    Classes::Component<TeleportMovement>("TeleportMovement");
    Classes::Component<CameraView>("CameraView");
    Classes::Component<OffscreenIndicatorView>("OffscreenIndicatorView");
    Classes::Component<WaypointEffect>("WaypointEffect");
    Classes::Component<TeleportEffect>("TeleportEffect");
    Classes::Component<CloudMovable>("CloudMovable");
    Classes::Component<LadderView>("LadderView");

    Classes::Component<LevelTileView>("LevelTileView");
    Classes::Component<LevelTileLook>("LevelTileLook");
    Classes::Component<RescueLook>("RescueLook");
    Classes::Component<LevelTileStarsView>("LevelTileStarsView");
    Classes::Component<RewardOnTileView>("RewardOnTileView");
    Classes::Component<BonusLevelSpriteSetterView>("BonusLevelSpriteSetterView");
    Classes::Component<UnityBonusLevelWidget>("UnityBonusLevelWidget");
    Classes::Component<StartTileView>("StartTileView");
    Classes::Component<StartTileFeedbackMain>("StartTileFeedbackMain");
    Classes::Component<FinishTileView>("FinishTileView");
    Classes::Component<FinishTileFeedbackMain>("FinishTileFeedbackMain");
    Classes::Component<FinishTileFeedbackForest>("FinishTileFeedbackForest");
    Classes::Component<FinishTileFeedbackMaze>("FinishTileFeedbackMaze");
    Classes::Component<PathTileView>("PathTileView");
    Classes::Component<DecorationTileView>("DecorationTileView");
    Classes::Component<ChunkView>("ChunkView");
    Classes::Component<ChunkViewLayout>("ChunkViewLayout");
    Classes::Component<TriviaBoardView>("TriviaBoardView");
    Classes::DataAsset<BoardViewDecorationCollection>("BoardViewDecorationCollection");
    Classes::Component<LevelCallToActionView>("LevelCallToActionView");
    Classes::Component<RescueCharacterPopupView>("RescueCharacterPopupView");

    Classes::Component<DisableCanvasOnHide>("DisableCanvasOnHide");
    Classes::Component<DisableGameObjectOnHide>("DisableGameObjectOnHide");
    Classes::Component<PlayButtonSoundOnClick>("PlayButtonSoundOnClick");
    Classes::Component<PlayDashboardMusicWhenAdsSpaceClosed>("PlayDashboardMusicWhenAdsSpaceClosed");
    Classes::Component<PlaySoundWhenKeyAnimation>("PlaySoundWhenKeyAnimation");
    Classes::Component<RisingSun>("RisingSun");
    Classes::Component<ChoosePathView>("ChoosePathView");
    Classes::Component<MushroomView>("MushroomView");
    Classes::Component<CollectMushroomView>("CollectMushroomView");
    Classes::DataAsset<MushroomTravelConfig>("MushroomTravelConfig");
    Classes::Component<FlagView>("FlagView");

    Classes::Component<RollView>("RollView");
    Classes::Component<DragVertical>("DragVertical");
    Classes::Component<DiceView>("DiceView");
    Classes::Component<DiceController>("DiceController");
    Classes::Component<AnimatorBySwipeType>("AnimatorBySwipeType");
    Classes::Component<DiceResultFeedbackView>("DiceResultFeedbackView");
}

}  // namespace Vandrel::Board
