#include "logic/flow/board_flows.h"

namespace Vandrel::Board {

BoardFlows::BoardFlows(const BoardSurroundings& s)
    : _view(s.view), _player(s.player), _currentState(s.currentState), _settings(s.settings), _errorPopup(s.errorPopup) {
    using std::make_shared;
    const auto banner = make_shared<DashboardBanner>(s.ads, s.shouldOpenOffer);
    const auto record = make_shared<RecordCompletedLevel>(s.player, s.currentTile, s.tagger);
    const auto moveToLevel = make_shared<MovePlayerToLevel>(s.player, s.tiles, s.jumps);
    const auto toggleHud = make_shared<ToggleProgressRewardHudByLevel>(s.player, s.toggleProgressHud);
    _eventFactory = make_shared<Board::EventFactory>(s.player, s.tracker, s.userLives);
    _advancePlayer = make_shared<Board::AdvancePlayer>(s.player, s.tiles, s.currentTile, s.initializeProgressBar, s.paywall);

    _presenter = make_shared<SingleGameplayPresenter>(s.view, s.turnProgress, s.notifyEvent, s.player, s.tracker, s.userAccount, s.eventBus);
    _startApplication = make_shared<StartApplicationFlow>(banner, s.notifyEvent, s.player, s.tracker, s.currentTile, s.featureChecker,
                                                          s.hexShouldPlayUnfinishedLevel, s.loadRoulettes);
    _intro = make_shared<IntroFlow>(s.view, s.mapStarted, s.player);
    _mapIdle = make_shared<MapIdleFlow>(s.view, s.player, banner, s.events, s.onCallToActionClick, *s.onReplayTileClicked, s.userResources, s.atRest);
    _enterLevel =
        make_shared<EnterLevelFlow>(s.tracker, s.view, s.notifyEvent, s.levels, s.currentTile, _eventFactory, s.validateLives, s.featureChecker);
    _map = make_shared<MapFlow>(s.view, s.tracker, banner, s.levelTutorial, s.resetAnotherChance, s.userResources, s.currentTile, *s.fillProgressBar,
                                s.coreGameplay);
    _level = make_shared<LevelFlow>(s.view, s.levelEndPopUp, s.notifyEvent, _eventFactory, s.userLives);
    _win =
        make_shared<WinFinishFlow>(s.view, s.userLives, s.finishLevel, s.notifyEvent, s.economyEvents, s.currentTile,
                                   make_shared<FinishLevelMetricsService>(s.notifyEvent, s.player), record, s.questionReward, s.grantLevelTrophies);
    _lose = make_shared<LoseFinishFlow>(s.view, s.featureChecker);
    _interstitial = make_shared<InterstitialFlow>(s.ads, s.audio);
    _reward = make_shared<RewardFlow>(s.questionReward, s.notifyEvent, s.currentTile, s.tracker, s.wonView, record);
    _appRater = make_shared<AppRaterFlow>(s.appRater);
    _moveOnMap = make_shared<MoveOnMapFlow>(s.currentTile, banner, s.missionsFeedback, s.coreGameplay);
    _earnTrophy = make_shared<EarnTrophyFlow>(s.showEarnedTrophies);
    _mission = make_shared<MissionFlow>(s.pendingMission, s.missionsFeedback, s.player, s.notifyEvent);
    _paywall = make_shared<PaywallFlow>(s.view, s.paywall, moveToLevel, s.coreGameplay, s.tiles);
    _gameLoop = make_shared<GameLoopFlow>(s.view, s.player, _advancePlayer, s.tiles, s.currentTile, s.paywall, s.hexConfig, s.eventBus,
                                          make_shared<AutoAdvanceService>(s.config, s.player), s.mapStarted);
    _backToNextLevel = make_shared<MovePlayerToNextLevel>(s.player, s.tiles, moveToLevel, toggleHud,
                                                          [paywall = s.paywall](int level) { return paywall->CanMoveToTileLevel(level); });
    _replayMovement =
        make_shared<ReplayMovementFlow>(make_shared<MovePlayerToReplayTile>(s.featureChecker, s.player, s.tiles, moveToLevel), toggleHud, s.paywall);
    _hexGameplay = make_shared<HexGameplayFlow>(s.view, s.hexNavigation, s.hexCreateGrid, s.hexCreateUnfinishedGrid, banner, s.currentTile,
                                                s.userResources, s.tracker, s.errorPopup, *s.fillProgressBar);
    _currentState->Reset();  // the first event of the visit is taken, whoever sends it
    Connect(s.startPickAPrize);
}

void BoardFlows::OnLoad() {
    _presenter->ResolveBoard();
    _mapIdle->SubscribeToChangeLanguage();
    _presenter->OnLoad();
}

void BoardFlows::OnStart() {
    const auto start = _startApplication;
    start->OnStart();
}

FromFlow& BoardFlows::From(const std::shared_ptr<IGameFlow>& flow) {
    _table.push_back(
        std::make_unique<FromFlow>(flow, _currentState, _settings, [this](const auto& next, const auto& error) { Recover(next, error); }));
    return *_table.back();
}

// Event → the flow that takes over, and what runs. Usually the flow runs something of its own; where another does, its
// outcome makes the one that took over go on.
void BoardFlows::Connect(const std::shared_ptr<IGameFlow>& startPickAPrize) {
    // The board rests as soon as it is known where the pawn goes: nobody waits for it to land.
    const auto idle = [mapIdle = _mapIdle, back = _backToNextLevel] {
        const auto present = Observable<Unit>::Start([mapIdle] { mapIdle->Present(); });
        return mapIdle->PlaysAgain() ? present : back->Execute().Merge(present);
    };
    const auto enter = [enterLevel = _enterLevel] { return enterLevel->Proceed(); };
    const auto play = [map = _map] { return map->Proceed(); };
    const auto win = [win = _win](const LevelWon& won) { win->Finish(won.Result.StarsCollected); };
    const auto lose = [lose = _lose] { return lose->Finish(); };
    const auto loseLevel = [lose = _lose, mapIdle = _mapIdle](const LevelLost& lost) {
        if (lost.Again) mapIdle->PlayAgain(*lost.Again);
        return lose->Finish();
    };
    const auto rate = [appRater = _appRater] { return appRater->ShowOrProceed(); };
    const auto move = [moveOnMap = _moveOnMap] { return moveOnMap->Move(); };
    const auto playUnfinished = [hex = _hexGameplay] { hex->PresentUnfinished(); };
    const auto interstitial = [interstitial = _interstitial]<class E>(std::type_identity<E>) {
        return [interstitial] { return interstitial->Proceed(std::make_shared<const E>()); };
    };

    From(_startApplication)
        .When<StartedWithoutIntroAndStay>(_mapIdle, idle)
        .When<StartedWithoutIntroAndAdvance>(_moveOnMap, [moveOnMap = _moveOnMap] { moveOnMap->MoveFromEmptyTile(); })
        .When<StartedWithIntro>(_intro, [intro = _intro] { return intro->Play(); })
        .When<EnterHexGameplay>(_enterLevel, [enterLevel = _enterLevel] { return enterLevel->Proceed(false); })
        .When<UnfinishedSubLevelAvailable>(_hexGameplay, playUnfinished);
    From(_intro).When<IntroPlayed>(_moveOnMap, [map = _map] { return map->Proceed(false); });
    From(_moveOnMap).When<GameLoopStarted>(_earnTrophy, [earnTrophy = _earnTrophy] { return earnTrophy->ShowOrProceed(); });
    From(_earnTrophy).When<TrophyFlowFinished>(_mission, [mission = _mission] { mission->ShowOrProceed(); });
    From(_mission).When<MissionShown>(_paywall, [paywall = _paywall] { return paywall->Run(); });
    From(_paywall).When<PaywallVerificationFinished>(_gameLoop, [gameLoop = _gameLoop] { return gameLoop->Run(); });
    From(_gameLoop).When<CompleteMovementAndStay>(_mapIdle, idle).When<CompleteMovementAndContinue>(_enterLevel, enter);
    From(_enterLevel)
        .When<EnoughLives>(_map, play)
        .When<NotEnoughLives>(_lose, lose)
        .When<LevelCancelled>(_mapIdle, idle)
        .When<PickAPrizeStarted>(startPickAPrize, play)
        .When<EnterHexGameplay>(_hexGameplay, [hex = _hexGameplay] { hex->Present(true); });
    From(_hexGameplay)
        .When<LevelWon>(_win, win)
        .When<LevelLost>(_lose, lose)
        .When<LevelCancelled>(_mapIdle, idle)
        .When<ErrorLoadingSublevel>(_mapIdle, idle);
    From(_map).When<Played>(_level, [level = _level](const Played& played) { return level->Finish(played.Result); });
    From(_level).When<LevelWon>(_win, win).When<LevelLost>(_lose, loseLevel).When<LevelCancelled>(_mapIdle, idle);
    From(_lose)
        .When<LevelResignedWithInterstitial>(_interstitial, interstitial(std::type_identity<InterstitialShownAfterDefeat>()))
        .When<LevelResignedWithoutInterstitial>(_mapIdle, idle);
    From(startPickAPrize)
        .When<LevelFinished>(_win, [win = _win](const LevelFinished& level) { win->Finish(0, level.HasPlayed); })
        .When<LevelCancelled>(_mapIdle, idle);
    From(_win)
        .When<QuestionFlowFinished>(_interstitial, interstitial(std::type_identity<InterstitialShownWithReward>()))
        .When<NonQuestionFlowFinished>(_interstitial, interstitial(std::type_identity<InterstitialShownWithoutReward>()));
    From(_interstitial)
        .When<InterstitialShownAfterDefeat>(_mapIdle, idle)
        .When<InterstitialShownWithReward>(_reward, [reward = _reward] { reward->Proceed(); })
        .When<InterstitialShownWithoutReward>(_appRater, rate);
    From(_reward).When<RewardCompleted>(_appRater, rate).When<RewardCompletedWithVideo>(_appRater, rate);
    From(_appRater).When<AppRaterNotShown>(_moveOnMap, move).When<AppRaterShown>(_moveOnMap, move);
    From(_mapIdle)
        .When<StartLevelButtonPressed>(_enterLevel, enter)
        .When<ReplayTileClicked>(_replayMovement,
                                 [replay = _replayMovement](const ReplayTileClicked& clicked) { return replay->Proceed(clicked.Level); })
        .When<UnfinishedSubLevelAvailable>(_hexGameplay, playUnfinished);
    From(_replayMovement)
        .When<ReplayTileMovementFinished>(_enterLevel, [enterLevel = _enterLevel] { return enterLevel->ProceedFromLevelSelection(); })
        .When<ReplayTileMovementRefused>(_mapIdle, idle);
}

// A step that fails ends its turn, not the visit: the board comes to rest with the pawn where the player's record says.
void BoardFlows::Recover(const std::shared_ptr<IGameFlow>& next, const std::exception_ptr& error) {
    LogStreamError("a step of the board's turn", error);
    if (_currentState->Get() != next || !_view) return;  // the turn has gone on, or there is no board any more
    _currentState->Set(_mapIdle);
    _errorPopup->OpenInAppErrorPopUp(error, "Flow", "TID_error", "TID_exception_fallback", "TID_continue", [] {});
    _view->InitializePlayerPositions(_player->Get().Position, 0);
    _mapIdle->Present();
}

}  // namespace Vandrel::Board
