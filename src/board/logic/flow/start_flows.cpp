#include "logic/flow/start_flows.h"

#include "analytics/event_catalogue.h"
#include "board/game_events.h"
#include "shell/messages.h"

namespace Vandrel::Board {

void DashboardBanner::Show(const std::string& referral) {
    _underway.Clear();
    AnswerOr(_shouldOpenOffer->Get(), false)
        .Where([](bool offerIsDue) { return !offerIsDue; })
        .SelectMany([ads = _adsProvider, referral] { return ads->Show(Ads::AdsSpaceId::DashboardBanner, referral).OrLog(); })
        .Subscribe(_underway);
}

void DashboardBanner::Hide() {
    _underway.Clear();
    _adsProvider->Hide(Ads::AdsSpaceId::DashboardBanner);
}

EventPtr EventFactory::FinishLevel(const Trivia::LevelResult& result, LevelType levelType, int questionNumber, int livesLeft, int retriesLeft,
                                   int timeLeft, int totalTime) {
    return GameEventProvider::FinishLevel({result.Success, levelType, livesLeft, questionNumber, _player->Get().Level, _tracker->GetBoardNumber(),
                                           result.CorrectAnswers, retriesLeft, timeLeft, totalTime});
}
EventPtr EventFactory::FinishLevel(const Trivia::LevelResult& result, LevelType levelType) {
    return GameEventProvider::FinishLevelPaP(result.Success, levelType, _lives->Get()->Quantity(), _player->Get().Level, _tracker->GetBoardNumber());
}
EventPtr EventFactory::StartLevel(int questionNumber, LevelType levelType, bool fromLevelSelection) {
    return GameEventProvider::StartLevel(_lives->Get()->Quantity(), questionNumber, levelType, _player->Get().Level, *_tracker, fromLevelSelection);
}
EventPtr EventFactory::RetryLevel(bool isRetried, LevelType levelType, int livesLeft, int questionNumber) {
    return GameEventProvider::RetryLevel(isRetried, _player->Get().Level, levelType, livesLeft, _tracker->GetBoardNumber(), questionNumber);
}
EventPtr EventFactory::MissionClaimed(const std::string& missionName, int amount) { return GameEventProvider::MissionClaimed(missionName, amount); }

SingleGameplayPresenter::SingleGameplayPresenter(Ref<IGameplayView> view, std::shared_ptr<UserTurnProgress> turnProgress,
                                                 std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<IPlayerGateway> player,
                                                 std::shared_ptr<IGameplayTracker> tracker, std::shared_ptr<Users::IUserAccountService> userAccount,
                                                 MessageBroker eventBus)
    : _view(std::move(view)), _turnProgress(std::move(turnProgress)), _notifyEvent(std::move(notifyEvent)), _player(std::move(player)),
      _tracker(std::move(tracker)), _userAccount(std::move(userAccount)), _eventBus(std::move(eventBus)) {}

void SingleGameplayPresenter::ResolveBoard() {
    const Player player = _player->Get();
    _tracker->SetBoardId(player.MapId());
    _tracker->SetBoardNumber(player.MapNumber());
}

void SingleGameplayPresenter::OnLoad() {
    const int position = _player->Get().Position;
    _turnProgress->Clean();
    _view->InitializeUserIndicator(_userAccount->GetUserId().Value);
    _tracker->SetTurnStartingPosition(position);
    _view->InitializeTilesAlphaAndColor(position);
    _view->InitializePlayerPositions(position, 0);
    _view->InitializeCamera(position == 0);
    _notifyEvent->Execute(Analytics::NavigationEventsProvider::NavigateToHome());
    _eventBus.Publish(Shell::GameplayLoadedEvent());
}

StartApplicationFlow::StartApplicationFlow(std::shared_ptr<DashboardBanner> banner, std::shared_ptr<INotifyEvent> notifyEvent,
                                           std::shared_ptr<IPlayerGateway> player, std::shared_ptr<IGameplayTracker> tracker,
                                           std::shared_ptr<ICurrentTileService> currentTile,
                                           std::shared_ptr<GameplayFeatureCheckerGateway> featureChecker,
                                           std::shared_ptr<Hex::ICoreGameplayShouldPlayUnfinishedLevel> shouldPlayUnfinishedLevel,
                                           std::function<void()> loadRoulettes)
    : _banner(std::move(banner)), _notifyEvent(std::move(notifyEvent)), _player(std::move(player)), _tracker(std::move(tracker)),
      _currentTile(std::move(currentTile)), _featureChecker(std::move(featureChecker)),
      _shouldPlayUnfinishedLevel(std::move(shouldPlayUnfinishedLevel)), _loadRoulettes(std::move(loadRoulettes)) {}

void StartApplicationFlow::OnStart() {
    const auto loadRoulettes = _loadRoulettes;  // the event may load the board anew
    _notifyEvent->Execute(GameEventProvider::EnterGame(*_tracker));
    _banner->Show("home");
    Pass(Decide());
    if (loadRoulettes) loadRoulettes();
}

FlowEventPtr StartApplicationFlow::Decide() {
    if (_shouldPlayUnfinishedLevel->Execute()) return std::make_shared<const UnfinishedSubLevelAvailable>();
    const Player player = _player->Get();
    if (_featureChecker->IsFirstTimeAutomaticLevelEntry() && player.HighestLevelCompleted == 0) return std::make_shared<const EnterHexGameplay>();
    switch (_currentTile->Get()->GetTileType()) {
        case TileType::Start:
        case TileType::Finish: return std::make_shared<const StartedWithIntro>();
        case TileType::Path:
            _player->SetLevel(player.Level - 1);  // the walk to the next level raises it again
            return std::make_shared<const StartedWithoutIntroAndAdvance>();
        default: return std::make_shared<const StartedWithoutIntroAndStay>();
    }
}

Observable<Unit> IntroFlow::Play() {
    // Who saw it and left before the first level goes straight to the pawn.
    const bool seen = _mapStarted->Get(_player->Get().MapId());
    if (seen) _view->HideTabBar();
    const Observable<Unit> sweep = seen ? Timer(TimeSpan::FromSeconds(0.1)).Do([view = _view] { view->CenterCamera(); }) : _view->PlayCameraIntro();
    return Done(sweep.TakeLast())
        .Do([this] {
            _mapStarted->Set(_player->Get().MapId());
            _view->ShowPawnIndicator();
            Emit<IntroPlayed>();
        })
        .BoundTo(_life);
}

}  // namespace Vandrel::Board
