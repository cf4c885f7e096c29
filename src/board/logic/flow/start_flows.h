#pragma once

#include "ads/ads_provider.h"
#include "board/gameplay_view.h"
#include "board/gateways.h"
#include "board/player.h"
#include "board/tracker.h"
#include "board/turn.h"
#include "economy/lives.h"
#include "hex/board_entry.h"
#include "logic/domain/turn_progress.h"
#include "logic/flow/game_flow.h"
#include "store/progressive_offer.h"
#include "streams/broker.h"
#include "users/user_account.h"

namespace Vandrel::Board {

// The banner under the home screen. It makes way for the progressive offer where that is due.
class DashboardBanner {
public:
    DashboardBanner(std::shared_ptr<Ads::IAdsProvider> adsProvider, std::shared_ptr<Store::IShouldOpenProgressiveIapPopUp> shouldOpenOffer)
        : _adsProvider(std::move(adsProvider)), _shouldOpenOffer(std::move(shouldOpenOffer)) {}
    void Show(const std::string& referral);
    void Hide();

private:
    std::shared_ptr<Ads::IAdsProvider> _adsProvider;
    std::shared_ptr<Store::IShouldOpenProgressiveIapPopUp> _shouldOpenOffer;
    Disposer _underway;
};

class EventFactory final : public IEventFactory {
public:
    EventFactory(std::shared_ptr<IPlayerGateway> player, std::shared_ptr<IGameplayTracker> tracker, std::shared_ptr<Economy::IUserLivesService> lives)
        : _player(std::move(player)), _tracker(std::move(tracker)), _lives(std::move(lives)) {}
    EventPtr FinishLevel(const Trivia::LevelResult& result, LevelType levelType, int questionNumber, int livesLeft, int retriesLeft, int timeLeft,
                         int totalTime) override;
    EventPtr FinishLevel(const Trivia::LevelResult& result, LevelType levelType) override;
    EventPtr StartLevel(int questionNumber, LevelType levelType, bool fromLevelSelection) override;
    EventPtr RetryLevel(bool isRetried, LevelType levelType, int livesLeft, int questionNumber) override;
    EventPtr MissionClaimed(const std::string& missionName, int amount);

private:
    std::shared_ptr<IPlayerGateway> _player;
    std::shared_ptr<IGameplayTracker> _tracker;
    std::shared_ptr<Economy::IUserLivesService> _lives;
};

// Puts the loaded board's view where the player stands.
class SingleGameplayPresenter {
public:
    SingleGameplayPresenter(Ref<IGameplayView> view, std::shared_ptr<UserTurnProgress> turnProgress, std::shared_ptr<INotifyEvent> notifyEvent,
                            std::shared_ptr<IPlayerGateway> player, std::shared_ptr<IGameplayTracker> tracker,
                            std::shared_ptr<Users::IUserAccountService> userAccount, MessageBroker eventBus);
    void ResolveBoard();  // tells the tracker where the player is
    void OnLoad();

private:
    Ref<IGameplayView> _view;
    std::shared_ptr<UserTurnProgress> _turnProgress;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<IPlayerGateway> _player;
    std::shared_ptr<IGameplayTracker> _tracker;
    std::shared_ptr<Users::IUserAccountService> _userAccount;
    MessageBroker _eventBus;
};

// How a visit of the board begins.
class StartApplicationFlow final : public GameFlow {
public:
    // loadRoulettes: warms up the player's wheels once the board stands.
    StartApplicationFlow(std::shared_ptr<DashboardBanner> banner, std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<IPlayerGateway> player,
                         std::shared_ptr<IGameplayTracker> tracker, std::shared_ptr<ICurrentTileService> currentTile,
                         std::shared_ptr<GameplayFeatureCheckerGateway> featureChecker,
                         std::shared_ptr<Hex::ICoreGameplayShouldPlayUnfinishedLevel> shouldPlayUnfinishedLevel, std::function<void()> loadRoulettes);
    void OnStart();

private:
    FlowEventPtr Decide();

    std::shared_ptr<DashboardBanner> _banner;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<IPlayerGateway> _player;
    std::shared_ptr<IGameplayTracker> _tracker;
    std::shared_ptr<ICurrentTileService> _currentTile;
    std::shared_ptr<GameplayFeatureCheckerGateway> _featureChecker;
    std::shared_ptr<Hex::ICoreGameplayShouldPlayUnfinishedLevel> _shouldPlayUnfinishedLevel;
    std::function<void()> _loadRoulettes;
};

// The camera's way over a board that the player sees for the first time.
class IntroFlow final : public GameFlow {
public:
    IntroFlow(Ref<IGameplayView> view, std::shared_ptr<IMapStartedRepository> mapStarted, std::shared_ptr<IPlayerGateway> player)
        : _view(std::move(view)), _mapStarted(std::move(mapStarted)), _player(std::move(player)) {}
    Observable<Unit> Play();

private:
    Ref<IGameplayView> _view;
    std::shared_ptr<IMapStartedRepository> _mapStarted;
    std::shared_ptr<IPlayerGateway> _player;
    Lifetime _life;
};

}  // namespace Vandrel::Board
