#include "logic/flow/hex_flow.h"

namespace Vandrel::Board {

HexGameplayFlow::HexGameplayFlow(Ref<IGameplayView> view, std::shared_ptr<Hex::IHexMainViewNavigationService> navigation,
                                 std::shared_ptr<Hex::ICoreGameplayCreateGridGateway> createGrid,
                                 std::shared_ptr<Hex::ICoreGameplayCreateUnfinishedGridGateway> createUnfinishedGrid,
                                 std::shared_ptr<DashboardBanner> banner, std::shared_ptr<ICurrentTileService> currentTile,
                                 std::shared_ptr<FlowUserResourceGateway> userResources, std::shared_ptr<IGameplayTracker> tracker,
                                 std::shared_ptr<Shell::IErrorPopupProvider> errorPopup, Subject<Unit> fillProgressBar)
    : _view(std::move(view)), _navigation(std::move(navigation)), _createGrid(std::move(createGrid)),
      _createUnfinishedGrid(std::move(createUnfinishedGrid)), _banner(std::move(banner)), _currentTile(std::move(currentTile)),
      _userResources(std::move(userResources)), _tracker(std::move(tracker)), _errorPopup(std::move(errorPopup)),
      _fillProgressBar(std::move(fillProgressBar)) {}

void HexGameplayFlow::Present(bool showLoading) { Open(_createGrid->Do(), showLoading, true); }
void HexGameplayFlow::PresentUnfinished() { Open(_createUnfinishedGrid->Do(), true, false); }

void HexGameplayFlow::Open(const Observable<Unit>& grid, bool showLoading, bool consumesLife) {
    _view->CenterCamera();
    grid.First()
        .Do([this, showLoading, consumesLife] {
            const Ref<Hex::IHexMainView> map = _navigation->Navigate(showLoading);
            map->OnGameFinished().First().Subscribe(
                _life, [this](const Hex::CoreGameplayGameResult& result) { HandleGameFinished(result); },
                [this](const std::exception_ptr& error) { ShowErrorPopup(error); });
            if (consumesLife) _userResources->ConsumeLife("gameplay", "play_level", _tracker->GetBoardId(), _currentTile->Get()->GetLevelNumber());
            else _userResources->ConsumeLifeStillDue("gameplay", "play_level");
            _banner->Hide();
        })
        .Subscribe(_life, Erased::NoHandler(), [this](const std::exception_ptr& error) { ShowErrorPopup(error); });
}

void HexGameplayFlow::HandleGameFinished(const Hex::CoreGameplayGameResult& result) {
    if (!result.IsGameWon) return Emit<LevelLost>();
    _fillProgressBar.OnNext();
    Trivia::LevelResult won;
    won.Success = true;
    won.StarsCollected = result.Stars;
    Emit<LevelWon>(won);
}

void HexGameplayFlow::ShowErrorPopup(const std::exception_ptr& error) {
    _errorPopup->OpenInAppErrorPopUp(error, "Flow", "TID_error", "TID_exception_fallback", "TID_continue",
                                     [life = std::weak_ptr(OwnerOf(_life)), this] {
                                         if (const auto alive = life.lock(); alive && !alive->Ended()) Emit<ErrorLoadingSublevel>();
                                     });
}

}  // namespace Vandrel::Board
