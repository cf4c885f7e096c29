#pragma once

#include "logic/flow/start_flows.h"
#include "modes/another_chance.h"

namespace Vandrel::Board {

// Plays the level of the tile under the pawn.
class MapFlow final : public GameFlow {
public:
    MapFlow(Ref<IGameplayView> view, std::shared_ptr<IGameplayTracker> tracker, std::shared_ptr<DashboardBanner> banner,
            std::shared_ptr<ILevelTutorial> levelTutorial, std::shared_ptr<Modes::AnotherChance::IResetAnotherChance> resetAnotherChance,
            std::shared_ptr<FlowUserResourceGateway> userResources, std::shared_ptr<ICurrentTileService> currentTile, Subject<Unit> fillProgressBar,
            std::shared_ptr<IFlowCoreGameplayGateway> coreGameplay);
    Observable<Unit> Proceed(bool withHideAds = true);

private:
    Observable<Unit> Proceed(const Ref<ITile>& tile, bool withHideAds);
    void FinishLevelFlow(const Trivia::LevelResult& result, const Ref<ITile>& tile);

    Ref<IGameplayView> _view;
    std::shared_ptr<IGameplayTracker> _tracker;
    std::shared_ptr<DashboardBanner> _banner;
    std::shared_ptr<ILevelTutorial> _levelTutorial;
    std::shared_ptr<Modes::AnotherChance::IResetAnotherChance> _resetAnotherChance;
    std::shared_ptr<FlowUserResourceGateway> _userResources;
    std::shared_ptr<ICurrentTileService> _currentTile;
    Subject<Unit> _fillProgressBar;
    std::shared_ptr<IFlowCoreGameplayGateway> _coreGameplay;
    Lifetime _life;
};

}  // namespace Vandrel::Board
