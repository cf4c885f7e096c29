#include "logic/flow/map_flow.h"

namespace Vandrel::Board {

using Trivia::LevelResult;

MapFlow::MapFlow(Ref<IGameplayView> view, std::shared_ptr<IGameplayTracker> tracker, std::shared_ptr<DashboardBanner> banner,
                 std::shared_ptr<ILevelTutorial> levelTutorial, std::shared_ptr<Modes::AnotherChance::IResetAnotherChance> resetAnotherChance,
                 std::shared_ptr<FlowUserResourceGateway> userResources, std::shared_ptr<ICurrentTileService> currentTile,
                 Subject<Unit> fillProgressBar, std::shared_ptr<IFlowCoreGameplayGateway> coreGameplay)
    : _view(std::move(view)), _tracker(std::move(tracker)), _banner(std::move(banner)), _levelTutorial(std::move(levelTutorial)),
      _resetAnotherChance(std::move(resetAnotherChance)), _userResources(std::move(userResources)), _currentTile(std::move(currentTile)),
      _fillProgressBar(std::move(fillProgressBar)), _coreGameplay(std::move(coreGameplay)) {}

Observable<Unit> MapFlow::Proceed(bool withHideAds) {
    return Observable<Unit>::Defer([this, withHideAds] { return Proceed(_currentTile->Get(), withHideAds); }).BoundTo(_life);
}

Observable<Unit> MapFlow::Proceed(const Ref<ITile>& tile, bool withHideAds) {
    const bool isQuestion = tile->GetTileType() == TileType::Question;
    return Done(_resetAnotherChance->Execute())
        .SelectMany([this, tile, isQuestion] {
            _view->EnableCameraScroll(false);
            _view->HideHomeButtons();
            return isQuestion ? Done(_levelTutorial->Execute(tile->GetLevelType())) : Observable<Unit>::Return(Unit());
        })
        .SelectMany([this, tile, isQuestion, withHideAds] {
            // Paid by whoever enters, also if the level is then left before its first question.
            if (isQuestion) _userResources->ConsumeLife("gameplay", "play_level", _tracker->GetBoardId(), tile->GetLevelNumber());
            if (withHideAds) _banner->Hide();
            return tile->ShowIntro().Take(1).DefaultIfEmpty(false);
        })
        .SelectMany([this, tile, isQuestion](bool plays) {
            LevelResult cancelled;
            cancelled.Cancelled = true;
            if (!plays) return Observable<LevelResult>::Return(cancelled);
            return tile->Play().DefaultIfEmpty(cancelled).Do([this, isQuestion](const LevelResult& result) {
                if (isQuestion && result.Cancelled) _userResources->ReturnLife("gameplay", "play_level");
            });
        })
        .Do([this, tile, finished = false](const LevelResult& result) mutable {
            if (std::exchange(finished, true)) return;  // the tile has more to do, but its level is over
            FinishLevelFlow(result.AddLevel(tile->GetLevelNumber(), tile->GetLevelType(), tile->GetNumberOfQuestions()), tile);
        })
        .AsUnit();
}

void MapFlow::FinishLevelFlow(const LevelResult& result, const Ref<ITile>& tile) {
    _view->ShowHud();
    if (result.Success) _fillProgressBar.OnNext();
    if (tile->GetTileType() != TileType::Question) return;
    _coreGameplay->UpdateLevelStarsAndReplays(result.StarsCollected);  // one that was left counts as played, too
    Emit<Played>(result);
}

}  // namespace Vandrel::Board
