#include "logic/register.h"

#include "foundation/dependency_manager.h"
#include "logic/features/attempts.h"
#include "logic/features/chained_target.h"
#include "logic/features/difficulty.h"
#include "logic/features/dont_block_tile.h"
#include "logic/features/rising_lava.h"
#include "logic/features/star_gates.h"
#include "logic/game/daemons.h"
#include "logic/game/navigation.h"
#include "logic/state/create_grid.h"

namespace Vandrel::Hex {
namespace {

using D = DependencyManager;

// Makes one that listens from then on.
template <class Daemon>
void Start() {
    D::Register<Daemon>();
    D::Resolve<Daemon>();
}

}  // namespace

void RegisterRules() {
    D::Register<HexGameConfig>();
    D::Register<HexSubLevelConfigurationService>();
    D::Register<BackendSubLevelsApi>();
    D::Register<LoadSubLevel>();
    D::Register<LevelInPlay>();
    D::Register<CreateGrid>();
    D::Register<CreateUnfinishedGrid>();
    D::Register<ShouldPlayUnfinishedLevel>();
    D::Register<UnfinishedLevelRepository>();
    D::Register<IHexMainViewNavigationService, HexMainViewNavigationService>();

    D::Register<TilesInteractabilityService>();
    D::Register<GridTilesService>();
    D::Register<CharacterMovement>();
    D::Register<SelectTile>();
    D::Register<ExplodeTiles>();
    D::Register<TryToEnlightenTile>();

    D::Register<PaywallRepository>();
    D::Register<PaywallService>();

    D::Register<LevelDifficulty>();
    D::Register<HexAttempts>();
    D::Register<HexMetrics>();
    D::Register<CheckGameEnd>();
    D::Register<WinTileReward>();
    D::Register<FinishCurrentLevel>();
    D::Register<ShowRulesPopup>();
}

void StartRules() {
    Start<QuestionEventsDaemon>();
    Start<CharacterMovementDaemon>();
    Start<TileStateDaemon>();
    Start<DontBlockTileOffer>();
    Start<RisingLava>();
    Start<EnlightenTileDaemon>();
    Start<GameFinishedDaemon>();
    Start<HexChainedTarget>();
    Start<HexAttemptsDaemon>();
}

}  // namespace Vandrel::Hex
