#include "logic/flow/finish_flows.h"

#include "analytics/event_catalogue.h"

namespace Vandrel::Board {

LevelFlow::LevelFlow(Ref<IGameplayView> view, std::shared_ptr<Ui::IShowLevelEndPopUp> showLevelEndPopUp, std::shared_ptr<INotifyEvent> notifyEvent,
                     std::shared_ptr<IEventFactory> eventFactory, std::shared_ptr<Economy::IUserLivesService> userLives)
    : _view(std::move(view)), _showLevelEndPopUp(std::move(showLevelEndPopUp)), _notifyEvent(std::move(notifyEvent)),
      _eventFactory(std::move(eventFactory)), _userLives(std::move(userLives)) {}

Observable<Unit> LevelFlow::Finish(const Trivia::LevelResult& result) {
    const int livesLeft = _userLives->Get()->Quantity() + (result.Success ? 1 : 0);  // a won level gives its life back
    _notifyEvent->Execute(_eventFactory->FinishLevel(result, result.LevelType, result.QuestionNumber, livesLeft, result.RetriesLeft, result.TimeLeft,
                                                     result.TotalTime));
    if (!result.Success && !result.Cancelled) {
        _view->HideCallToAction();
        return AnswerOr(_showLevelEndPopUp->Execute(result.LevelId, false).TakeLast(), false)
            .Do([this, level = result.LevelId](bool again) { Emit<LevelLost>(again ? Maybe<int>(level) : Nothing); })
            .AsUnit()
            .BoundTo(_life);
    }
    if (result.Success) Emit<LevelWon>(result);
    else Emit<LevelCancelled>();
    return Observable<Unit>::Empty();
}

WinFinishFlow::WinFinishFlow(Ref<IGameplayView> view, std::shared_ptr<Economy::IUserLivesService> userLives,
                             std::shared_ptr<IFinishLevelService> finishLevel, std::shared_ptr<INotifyEvent> notifyEvent,
                             std::shared_ptr<Analytics::IEconomyEventsProvider> economyEvents, std::shared_ptr<ICurrentTileService> currentTile,
                             std::shared_ptr<FinishLevelMetricsService> metrics, std::shared_ptr<RecordCompletedLevel> recordCompletedLevel,
                             std::shared_ptr<IQuestionRewardService> questionReward,
                             std::shared_ptr<Leagues::IGrantLevelCompletedTrophiesAction> grantTrophies)
    : _view(std::move(view)), _userLives(std::move(userLives)), _finishLevel(std::move(finishLevel)), _notifyEvent(std::move(notifyEvent)),
      _economyEvents(std::move(economyEvents)), _currentTile(std::move(currentTile)), _metrics(std::move(metrics)),
      _recordCompletedLevel(std::move(recordCompletedLevel)), _questionReward(std::move(questionReward)), _grantTrophies(std::move(grantTrophies)) {}

void WinFinishFlow::Finish(int starsCollected, bool hasPlayed) {
    _view->HideCallToAction();
    _view->HideBanner();
    const Ref<ITile> tile = _currentTile->Get();
    if (hasPlayed) _metrics->TrackLevelFinishedMetrics(tile);
    if (tile->GetTileType() == TileType::Question) {  // others took no life, and asked nothing
        _grantTrophies->Execute(tile->GetNumberOfQuestions());
        _notifyEvent->Execute(_economyEvents->EarnCurrency("lives", 1, Source, Referral));
        _questionReward->OweChest();
    }
    // The turn goes on meanwhile, and the report survives the board. The life that it gives back is missing until it has got through.
    _finishLevel->Notify(tile->GetLevelNumber(), starsCollected)
        .ContinueWith([lives = _userLives] { return lives->LoadLives(); })
        .OrLog()
        .Subscribe(ForTheProcess);
    if (tile->GetTileType() == TileType::Question) {
        Emit<QuestionFlowFinished>();
    } else {
        _recordCompletedLevel->Execute();  // levels of questions are recorded with their chest
        Emit<NonQuestionFlowFinished>();
    }
}

Observable<Unit> LoseFinishFlow::Finish() {
    return Done(_view->DisableWaypointEffect())
        .Do([this] {
            if (_featureChecker->IsInterstitialOnLevelLostEnabled()) Emit<LevelResignedWithInterstitial>();
            else Emit<LevelResignedWithoutInterstitial>();
        })
        .BoundTo(_life);
}

Observable<Unit> RetryFlow::Finish(const Trivia::LevelResult& result) {
    return Done(_ads->ShowInterstitial())
        .SelectMany([this, result] { return AnswerOr(_validateLives->Invoke(_tracker->GetBoardNumber(), result.LevelId), false); })
        .Do([this, result](bool enoughLives) {
            if (enoughLives) {
                _view->HideTabBar();
                _view->HideCallToAction();
                _notifyEvent->Execute(_eventFactory->StartLevel(result.QuestionNumber, result.LevelType, false));
            }
            Emit<LevelLost>();
        })
        .AsUnit()
        .BoundTo(_life);
}

void NotRetryFlow::Finish(const Trivia::LevelResult& result) {
    _ads->ShowInterstitial().OrLog().Subscribe(_life);
    _notifyEvent->Execute(
        Analytics::NavigationEventsProvider::NavigateBackToBoard("defeat", result.LevelId, result.LevelType, _tracker->GetBoardNumber()));
    Emit<GameFinishedLosing>(result);
}

}  // namespace Vandrel::Board
