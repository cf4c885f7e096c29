#include "logic/register.h"

#include "foundation/dependency_manager.h"
#include "logic/features/dont_block_tile.h"
#include "logic/game/navigation.h"
#include "logic/game/reactions.h"
#include "logic/state/create_grid.h"

namespace Vandrel::Hex {
namespace {

using D = DependencyManager;

// Fills a record of parts, whatever its types.
struct Any {
    template <class T>
    operator std::shared_ptr<T>() const {
        return D::Resolve<T>();
    }
};

}  // namespace

void RegisterRules() {
    D::Register<HexGameConfig>();
    D::Register<HexSubLevelConfigurationService>();
    D::Register<LevelInPlay>();
    D::Register<CreateGrid>();
    D::Register<CreateUnfinishedGrid>();
    D::Register<ShouldPlayUnfinishedLevel>();
    D::Register<UnfinishedLevelRepository>();
    D::Register<HexMainViewNavigationService>();

    D::Register<TilesInteractabilityService>();
    D::Register<GridTilesService>();
    D::Register<CharacterMovement>();
    D::Register<SelectTile>();
    D::Register<ExplodeTiles>();
    D::Register<TryToEnlightenTile>();

    D::Register<HexAttempts>();
    D::Register<HexMetrics>();
    D::Register<CheckGameEnd>();
    D::Register<WinTileReward>();
    D::Register<FinishCurrentLevel>();
    D::Register<ShowRulesPopup>();
    D::Register<ShowGoalPopup>();
    D::Register<DontBlockTileOffer>();
}

void StartRules() {
    const Any any;
    D::Register<GameReactions>(
        std::make_shared<GameReactions>(GameReactions::Parts{any, any, any, any, any, any, any, any, any, any, any, any, any}));
    D::Resolve<DontBlockTileOffer>();  // after the cat has moved
}

}  // namespace Vandrel::Hex
