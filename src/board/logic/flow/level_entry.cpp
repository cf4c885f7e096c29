#include "logic/flow/level_entry.h"

#include "engine/application.h"
#include "texts/language_changed.h"

namespace Vandrel::Board {
namespace {

constexpr TimeSpan settling = TimeSpan::FromSeconds(1.5);  // until the home screen's buttons have come and hang still

}  // namespace

MapIdleFlow::MapIdleFlow(Ref<IGameplayView> view, std::shared_ptr<IPlayerGateway> player, std::shared_ptr<DashboardBanner> banner,
                         Observable<EventPtr> events, Observable<Unit> onCallToActionClick, Observable<int> onReplayTileClicked,
                         std::shared_ptr<FlowUserResourceGateway> userResources, std::shared_ptr<AtRest> atRest)
    : _view(std::move(view)), _player(std::move(player)), _banner(std::move(banner)), _events(std::move(events)),
      _userResources(std::move(userResources)), _atRest(std::move(atRest)) {
    onReplayTileClicked.Subscribe(_life, [this](int level) {
        if (_isAtRest) MoveToReplayTile(level);  // else the pawn is on its way
    });
    onCallToActionClick.Subscribe(_life, [this] {
        if (_isAtRest) CallToAction();
    });
}

void MapIdleFlow::Leave() {
    _isAtRest = false;
    _rest.Clear();
}

void MapIdleFlow::Present() {
    const Player player = _player->Get();
    if (const Maybe<int> again = std::exchange(_again, Nothing)) return *again == player.Level ? CallToAction() : MoveToReplayTile(*again);
    _isAtRest = true;
    if (player.Position != 0) {
        _view->ShowHomeButtons();
        ShowNoAdsTimer();
    }
    _banner->Show("home");
    _view->EnableCameraScroll(true);
    _view->ShowPawnIndicator();
    _view->ShowCallToAction(player.Level);
    Rest();
}

void MapIdleFlow::Rest() {
    _rest.Clear();
    // A popup or another tab keeps the turn until it has gone.
    Interval(settling).Where([view = _view] { return view->IsInFront(); }).TakeOne().Subscribe(_rest, [atRest = _atRest] { atRest->GiveTurn(); });
    Application::Paused().Where([](bool paused) { return !paused; }).Subscribe(_rest, [this] { Rest(); });
}

// Whoever buys that time while the board rests has it at once.
void MapIdleFlow::ShowNoAdsTimer() {
    _timer.Clear();
    _userResources->GetNoAdsPurchasedAmount().OrLog().Where([](int seconds) { return seconds > 0; }).Subscribe(_timer, [this](int seconds) {
        _banner->Hide();
        _view->ShowNoAdsTimer(TimeSpan::FromSeconds(seconds));
    });
}

void MapIdleFlow::CallToAction() {
    Leave();
    _timer.Clear();  // one that comes late would stand over the level
    _view->HideHomeButtons();
    _view->HideNoAdsTimer();
    _view->HidePawnIndicator();
    Done(Observable<Unit>::Defer([view = _view] { return view->DisableWaypointEffect(); })).Subscribe(_life, [this] {
        Emit<StartLevelButtonPressed>();
    });
}

void MapIdleFlow::MoveToReplayTile(int level) {
    Leave();
    _view->EnableCameraScroll(false);
    _view->HideHomeButtons();  // at once: whoever left for another screen now would leave the level's popup behind
    _view->HidePawnIndicator();
    Emit<ReplayTileClicked>(level);
}

void MapIdleFlow::SubscribeToChangeLanguage() {
    _events.OfType<const Translation::LanguageChangedEvent>().ObserveOnMainThread().Subscribe(_life, [this] {
        if (_isAtRest) _view->ShowCallToAction(_player->Get().Level);
    });
}

EnterLevelFlow::EnterLevelFlow(std::shared_ptr<IGameplayTracker> tracker, Ref<IGameplayView> view, std::shared_ptr<INotifyEvent> notifyEvent,
                               std::shared_ptr<ILevelService> levels, std::shared_ptr<ICurrentTileService> currentTile,
                               std::shared_ptr<IEventFactory> eventFactory, std::shared_ptr<ValidateLivesGateway> validateLives,
                               std::shared_ptr<GameplayFeatureCheckerGateway> featureChecker)
    : _tracker(std::move(tracker)), _view(std::move(view)), _notifyEvent(std::move(notifyEvent)), _levels(std::move(levels)),
      _currentTile(std::move(currentTile)), _eventFactory(std::move(eventFactory)), _validateLives(std::move(validateLives)),
      _featureChecker(std::move(featureChecker)) {}

Observable<Unit> EnterLevelFlow::Proceed(bool canClosePopup) { return EnterQuestionLevel(false, canClosePopup); }
Observable<Unit> EnterLevelFlow::ProceedFromLevelSelection() { return EnterQuestionLevel(true, true); }

Observable<Unit> EnterLevelFlow::EnterQuestionLevel(bool fromLevelSelection, bool canClosePopup) {
    return Observable<Unit>::Defer([this, fromLevelSelection, canClosePopup] {
               const Ref<ITile> tile = _currentTile->Get();
               return ValidateLivesIfNecessary(tile).SelectMany([this, tile, fromLevelSelection, canClosePopup](bool enoughLives) {
                   if (!enoughLives) {
                       Emit<NotEnoughLives>();
                       return Observable<Unit>::Return(Unit());
                   }
                   return tile->ShowGoalPopup(canClosePopup)
                       .Take(1)
                       .DefaultIfEmpty(false)
                       .Do([this, tile, fromLevelSelection](bool wantsToPlay) {
                           if (wantsToPlay) Enter(tile, fromLevelSelection);
                           else Emit<LevelCancelled>();
                       })
                       .AsUnit();
               });
           })
        .BoundTo(_life);
}

Observable<bool> EnterLevelFlow::ValidateLivesIfNecessary(const Ref<ITile>& tile) {
    if (tile->GetTileType() != TileType::Question) return Observable<bool>::Return(true);
    return _validateLives->Invoke(_tracker->GetBoardNumber(), tile->GetLevelNumber())
        .Take(1)
        .DefaultIfEmpty(false)
        .Do([view = _view](bool enoughLives) {
            if (enoughLives) view->HideHomeButtons();
        });
}

void EnterLevelFlow::Enter(const Ref<ITile>& tile, bool fromLevelSelection) {
    const int level = tile->GetLevelNumber();
    if (_levels->IsLastLevel(level)) {
        _view->GoToTempleTrial();
        Emit<LevelCancelled>();  // so that the board is at rest when the player comes back
        return;
    }
    const LevelType type = tile->GetLevelType();
    if (tile->GetTileType() != TileType::Finish)
        _notifyEvent->Execute(_eventFactory->StartLevel(_levels->GetQuestionsQuantityForLevel(level), type, fromLevelSelection));
    if (_featureChecker->IsHexLevelEnabled() && (type == LevelType::HexLevel || type == LevelType::HexChained)) Emit<EnterHexGameplay>();
    else if (type == LevelType::PickAPrize) Emit<PickAPrizeStarted>();
    else Emit<EnoughLives>();
}

}  // namespace Vandrel::Board
