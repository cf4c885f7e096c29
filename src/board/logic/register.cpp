#include "board/register.h"

#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "board/signals.h"
#include "engine/scene.h"
#include "foundation/wiring.h"
#include "logic/cartridge/board_cartridge.h"
#include "logic/domain/boards.h"
#include "logic/domain/config.h"
#include "logic/domain/finish_level.h"
#include "logic/domain/player_gateway.h"
#include "logic/domain/tiles.h"
#include "logic/domain/tracker.h"
#include "logic/flow/from_flow.h"
#include "logic/levels/levels.h"
#include "logic/levels/player_start.h"
#include "logic/motion/board_components.h"
#include "logic/motion/player_movement.h"
#include "logic/stars/level_stars.h"
#include "shell/session.h"
#include "users/session_manager.h"
#include "views/movement/movements.h"

namespace Vandrel::Board {
namespace {

template <class T>
void Signal(const Accessor<Subject<T>>& accessor) {
    if (AccessorTable::Provided(accessor.Name())) return;
    accessor.Provide([] {
        static const auto one = std::make_shared<Subject<T>>();
        return one;
    });
}

std::string UserId() { return Users::SessionManager::Default()->UserId(); }

void RegisterDomain() {
    using namespace std;
    Singleton<IPlayerGateway>(ServiceProvider::PlayerGateway, [] { return make_shared<InMemoryPlayerGateway>(); });
    Singleton<ITileRepository>(RepositoryProvider::TileRepository, [] { return make_shared<Board::TileRepository>(); });
    Singleton<ICurrentTileService>(ServiceProvider::CurrentTileService, [] {
        return make_shared<Board::CurrentTileService>(ServiceProvider::PlayerGateway(), RepositoryProvider::TileRepository());
    });
    Singleton<IBoardService>(ServiceProvider::BoardService, [] { return make_shared<Board::BoardService>(BoardsConfiguration::Load()); });
    Singleton<IGameConfig>(ServiceProvider::GetConfig, [] { return make_shared<QuendaleConfig>(ServiceProvider::ProvideOverrideableGameSettings(), ServiceProvider::Feature()); });
    Singleton<Hex::IHexGameConfigGateway>(ServiceProvider::HexGameConfig, [] { return make_shared<Board::HexGameConfig>(ServiceProvider::ProvideOverrideableGameSettings()); });
    Singleton<IGameplayTracker>(ServiceProvider::GameplayTracker, [] { return make_shared<Board::GameplayTracker>(); });
    Singleton<IFinishLevelService>(ServiceProvider::WinLevelService, [] {
        return make_shared<Board::WinLevelService>(ServiceProvider::ApiLevelService(), ServiceProvider::LocalPlayerPrefs(), UserId);
    });
    Singleton<IFlowCurrentState>(ServiceProvider::FlowCurrentState, [] { return make_shared<InMemoryFlowCurrentState>(); });
    Singleton<IJumpPlayerMovementFactory>(ServiceProvider::JumpPlayerMovementFactory, [] {
        return make_shared<Board::JumpPlayerMovementFactory>(RepositoryProvider::PlayerViewRepository(), RepositoryProvider::TileRepository(),
                                                             ServiceProvider::TileAlphaUpdater(), ServiceProvider::TileColorUpdater());
    });
    Singleton<IEmitTileClickedEvent>(ActionsProvider::EmitTileClickedEvent, [] {
        return make_shared<Board::EmitTileClickedEvent>(ServiceProvider::GameplayFeatureCheckerGateway(), ServiceProvider::OnReplayTileClicked());
    });
    Signal(ServiceProvider::OnReplayTileClicked);
    Signal(ServiceProvider::OnPlayerInitialized);
    Signal(ServiceProvider::FillProgressBar);
    Signal(ServiceProvider::InitializeProgressBar);
    Signal(ServiceProvider::ToggleProgressHud);
}

void RegisterLevels() {
    using namespace std;
    Singleton<ILevelsConfigurationRepository>(RepositoryProvider::LevelsConfigurationRepository, [] {
        return make_shared<InMemoryLevelsConfigurationRepository>();
    });
    Singleton<IInMemoryObtainedAttempts>(RepositoryProvider::InMemoryObtainedAttempts, [] { return make_shared<Board::InMemoryObtainedAttempts>(); });
    Singleton<ILevelService>(ServiceProvider::LevelService, [] {
        return make_shared<Board::LevelService>(RepositoryProvider::LevelsConfigurationRepository(), ServiceProvider::Feature());
    });
    Singleton<IMapService>(ServiceProvider::MapService, [] {
        return make_shared<Board::MapService>(RepositoryProvider::LevelsConfigurationRepository(), ServiceProvider::PlayerGateway());
    });
    Singleton<IInitializeLevelsConfiguration>(ActionsProvider::InitializeLevelsConfiguration, [] {
        return make_shared<Board::InitializeLevelsConfiguration>(ServiceProvider::WebClient(), Observable<string>::Start(UserId), RepositoryProvider::LevelsConfigurationRepository());
    });
    Singleton<IMapStartedRepository>(RepositoryProvider::MapStartedRepository, [] { return make_shared<PlayerPrefsStartedRepository>(ServiceProvider::UserPlayerPrefs()); });
    Singleton<IInitializePlayer>(ActionsProvider::InitializePlayer, [] {
        return make_shared<Board::InitializePlayer>(ServiceProvider::PlayerGateway(), RepositoryProvider::TileRepository(), ServiceProvider::MapService(), ServiceProvider::ApiLevelService(), ServiceProvider::WinLevelService(),
                                                    ServiceProvider::FlowPaywallGateway(), ServiceProvider::GameplayFeatureCheckerGateway(), ServiceProvider::HexShouldPlayUnfinishedLevel(),
                                                    RepositoryProvider::UnfinishedLevelRepository(), ServiceProvider::OnPlayerInitialized());
    });
    Singleton<ILevelStarsService>(ServiceProvider::LevelStarsService, [] {
        return make_shared<Board::LevelStarsService>(make_shared<InMemoryStarsRepository>(), make_shared<BackendTileStars>(ServiceProvider::WebClient(), UserId), ServiceProvider::HexGameConfig());
    });
}

void RegisterCartridge() {
    Classes::Component<QuendaleGame>("QuendaleGame");
    Classes::Component<UnityStaticsView>("UnityStaticsView");
    ServiceProvider::CartridgeAdapters.Provide([] {
        const auto decorator = std::make_shared<AnalyticsEventsDecorator>(ServiceProvider::UserLiveService());
        return std::make_shared<CartridgeAdapters>(CartridgeAdapters{std::make_shared<RivoletCartridgeAdapter>(
            EventsProvider::EventObservable(), EventsProvider::NotifyEvent(), ServiceProvider::ErrorPopupProvider(), decorator,
            ServiceProvider::GetCollectibleTopicQuestionAnswerEventListener(), [] { ActionsProvider::NavigateToLogin()->Execute(); })});
    });
}

}  // namespace

void RegisterBoardLogic() {
    RegisterDomain();
    RegisterLevels();
    RegisterCartridge();
    RegisterBoardComponents();
}

}  // namespace Vandrel::Board
