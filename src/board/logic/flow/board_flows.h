#pragma once

#include "logic/flow/after_level_flows.h"
#include "logic/flow/finish_flows.h"
#include "logic/flow/from_flow.h"
#include "logic/flow/hex_flow.h"
#include "logic/flow/level_entry.h"
#include "logic/flow/map_flow.h"
#include "logic/flow/movement_flows.h"
#include "logic/flow/paywall_flow.h"
#include "logic/flow/reward_flow.h"
#include "streams/broker.h"

namespace Vandrel::Shell {
class IFeatureFeedbackModule;
}

namespace Vandrel::Board {

// Everything that one visit of the board stands on. All are needed, but loadRoulettes.
struct BoardSurroundings {
    // The screen that is being loaded
    Ref<IGameplayView> view;
    Observable<Unit> onCallToActionClick = Observable<Unit>::Never();
    Ref<IWinLevelWithNoRewardView> wonView;
    std::shared_ptr<IGameFlow> startPickAPrize;  // also the IStartPickAPrize that the tiles get

    // The board
    std::shared_ptr<IPlayerGateway> player;
    std::shared_ptr<ITileRepository> tiles;
    std::shared_ptr<ICurrentTileService> currentTile;
    std::shared_ptr<IGameplayTracker> tracker;
    std::shared_ptr<UserTurnProgress> turnProgress;
    std::shared_ptr<ILevelService> levels;
    std::shared_ptr<IGameConfig> config;
    std::shared_ptr<IMapStartedRepository> mapStarted;
    std::shared_ptr<IFinishLevelService> finishLevel;
    std::shared_ptr<IQuestionRewardService> questionReward;
    std::shared_ptr<IFlowCurrentState> currentState;
    std::shared_ptr<IJumpPlayerMovementFactory> jumps;
    std::shared_ptr<Subject<int>> onReplayTileClicked;
    std::shared_ptr<Subject<Unit>> fillProgressBar, initializeProgressBar;
    std::shared_ptr<Subject<bool>> toggleProgressHud;

    // What the flows ask of the rest of the game
    std::shared_ptr<ILevelTutorial> levelTutorial;
    std::shared_ptr<Ui::IShowLevelEndPopUp> levelEndPopUp;
    std::shared_ptr<Leagues::IShowEarnedTrophiesAction> showEarnedTrophies;
    std::shared_ptr<ValidateLivesGateway> validateLives;
    std::shared_ptr<FlowUserResourceGateway> userResources;
    std::shared_ptr<GameplayFeatureCheckerGateway> featureChecker;
    std::shared_ptr<IFlowCoreGameplayGateway> coreGameplay;
    std::shared_ptr<IFlowPaywallGateway> paywall;
    std::shared_ptr<AtRest> atRest;
    std::shared_ptr<IGameSettingsService> settings;
    std::shared_ptr<INotifyEvent> notifyEvent;
    Observable<EventPtr> events = EventsProvider::EventObservable();
    MessageBroker eventBus;
    std::shared_ptr<Shell::IErrorPopupProvider> errorPopup;
    std::shared_ptr<Ads::IAdsProvider> ads;
    std::shared_ptr<Audio::IAudioContext> audio;
    std::shared_ptr<Analytics::IEventTagger> tagger;
    std::shared_ptr<Analytics::IEconomyEventsProvider> economyEvents;
    std::shared_ptr<Users::IUserAccountService> userAccount;
    std::shared_ptr<Economy::IUserLivesService> userLives;
    std::shared_ptr<Modes::AnotherChance::IResetAnotherChance> resetAnotherChance;
    std::shared_ptr<Store::IShouldOpenProgressiveIapPopUp> shouldOpenOffer;
    std::shared_ptr<Device::IAppRaterService> appRater;
    std::shared_ptr<Leagues::IGrantLevelCompletedTrophiesAction> grantLevelTrophies;
    std::shared_ptr<Missions::IClassicMissionsFeedback> missionsFeedback;
    std::shared_ptr<Missions::IMissionFeedbackRepository> pendingMission;
    std::shared_ptr<Shell::IFeatureFeedbackModule> banners;
    std::shared_ptr<Hex::IHexMainViewNavigationService> hexNavigation;
    std::shared_ptr<Hex::ICoreGameplayCreateGridGateway> hexCreateGrid;
    std::shared_ptr<Hex::ICoreGameplayCreateUnfinishedGridGateway> hexCreateUnfinishedGrid;
    std::shared_ptr<Hex::ICoreGameplayShouldPlayUnfinishedLevel> hexShouldPlayUnfinishedLevel;
    std::shared_ptr<Hex::IHexGameConfigGateway> hexConfig;
    std::function<void()> loadRoulettes;

    static BoardSurroundings OfTheGame();  // all but what belongs to the screen, the first group
};

// One visit of the board: all its flows, and the table of what follows on what. The screen makes a new one each time it
// loads; with it everything of the visit ends.
class BoardFlows {
public:
    explicit BoardFlows(const BoardSurroundings& s);
    BoardFlows(const BoardFlows&) = delete;

    void OnLoad();                                                 // once the board's tiles are there and the player's position is set
    void OnStart();                                                // the first flow runs inside
    void PresentIdle() { _mapIdle->Present(); }                    // a level's screen was closed before it was played
    void LeaveRest() { _mapIdle->Leave(); }                        // for another screen, after which it is presented anew
    void MoveFromEmptyTile() { _moveOnMap->MoveFromEmptyTile(); }  // the start tile is through
    const std::shared_ptr<IEventFactory>& EventFactory() const { return _eventFactory; }
    const std::shared_ptr<IAdvancePlayer>& AdvancePlayer() const { return _advancePlayer; }

private:
    FromFlow& From(const std::shared_ptr<IGameFlow>& flow);
    void Connect(const std::shared_ptr<IGameFlow>& startPickAPrize);
    void Recover(const std::shared_ptr<IGameFlow>& next, const std::exception_ptr& error);

    Ref<IGameplayView> _view;
    std::shared_ptr<IPlayerGateway> _player;
    std::shared_ptr<IFlowCurrentState> _currentState;
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<Shell::IErrorPopupProvider> _errorPopup;

    std::shared_ptr<IEventFactory> _eventFactory;
    std::shared_ptr<IAdvancePlayer> _advancePlayer;
    std::shared_ptr<SingleGameplayPresenter> _presenter;
    std::shared_ptr<StartApplicationFlow> _startApplication;
    std::shared_ptr<IntroFlow> _intro;
    std::shared_ptr<MapIdleFlow> _mapIdle;
    std::shared_ptr<EnterLevelFlow> _enterLevel;
    std::shared_ptr<MapFlow> _map;
    std::shared_ptr<LevelFlow> _level;
    std::shared_ptr<WinFinishFlow> _win;
    std::shared_ptr<LoseFinishFlow> _lose;
    std::shared_ptr<InterstitialFlow> _interstitial;
    std::shared_ptr<RewardFlow> _reward;
    std::shared_ptr<AppRaterFlow> _appRater;
    std::shared_ptr<MoveOnMapFlow> _moveOnMap;
    std::shared_ptr<EarnTrophyFlow> _earnTrophy;
    std::shared_ptr<MissionFlow> _mission;
    std::shared_ptr<PaywallFlow> _paywall;
    std::shared_ptr<GameLoopFlow> _gameLoop;
    std::shared_ptr<MovePlayerToNextLevel> _backToNextLevel;
    std::shared_ptr<ReplayMovementFlow> _replayMovement;
    std::shared_ptr<HexGameplayFlow> _hexGameplay;
    std::vector<std::unique_ptr<FromFlow>> _table;
};

}  // namespace Vandrel::Board
