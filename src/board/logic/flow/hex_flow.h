#pragma once

#include "logic/flow/start_flows.h"
#include "shell/error_popup.h"

namespace Vandrel::Board {

// Levels that are played on a hexagon map over the board.
class HexGameplayFlow final : public GameFlow {
public:
    HexGameplayFlow(Ref<IGameplayView> view, std::shared_ptr<Hex::IHexMainViewNavigationService> navigation,
                    std::shared_ptr<Hex::ICoreGameplayCreateGridGateway> createGrid,
                    std::shared_ptr<Hex::ICoreGameplayCreateUnfinishedGridGateway> createUnfinishedGrid, std::shared_ptr<DashboardBanner> banner,
                    std::shared_ptr<ICurrentTileService> currentTile, std::shared_ptr<FlowUserResourceGateway> userResources,
                    std::shared_ptr<IGameplayTracker> tracker, std::shared_ptr<Shell::IErrorPopupProvider> errorPopup, Subject<Unit> fillProgressBar);
    void Present(bool showLoading);
    void PresentUnfinished();  // paid for when it was first entered

private:
    void Open(const Observable<Unit>& grid, bool showLoading, bool consumesLife);
    void HandleGameFinished(const Hex::CoreGameplayGameResult& result);
    void ShowErrorPopup(const std::exception_ptr& error);

    Ref<IGameplayView> _view;
    std::shared_ptr<Hex::IHexMainViewNavigationService> _navigation;
    std::shared_ptr<Hex::ICoreGameplayCreateGridGateway> _createGrid;
    std::shared_ptr<Hex::ICoreGameplayCreateUnfinishedGridGateway> _createUnfinishedGrid;
    std::shared_ptr<DashboardBanner> _banner;
    std::shared_ptr<ICurrentTileService> _currentTile;
    std::shared_ptr<FlowUserResourceGateway> _userResources;
    std::shared_ptr<IGameplayTracker> _tracker;
    std::shared_ptr<Shell::IErrorPopupProvider> _errorPopup;
    Subject<Unit> _fillProgressBar;  // that leads to the next chest
    Lifetime _life;
};

}  // namespace Vandrel::Board
