#pragma once

#include "analytics/economy_events.h"
#include "leagues/trophies.h"
#include "board/turn.h"
#include "logic/domain/finish_level.h"
#include "logic/flow/start_flows.h"
#include "ui/level_end.h"

namespace Vandrel::Board {

// Sorts out how a level of questions ended.
class LevelFlow final : public GameFlow {
public:
    LevelFlow(Ref<IGameplayView> view, std::shared_ptr<Ui::IShowLevelEndPopUp> showLevelEndPopUp, std::shared_ptr<INotifyEvent> notifyEvent,
              std::shared_ptr<IEventFactory> eventFactory, std::shared_ptr<Economy::IUserLivesService> userLives);
    Observable<Unit> Finish(const Trivia::LevelResult& result);

private:
    Ref<IGameplayView> _view;
    std::shared_ptr<Ui::IShowLevelEndPopUp> _showLevelEndPopUp;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<IEventFactory> _eventFactory;
    std::shared_ptr<Economy::IUserLivesService> _userLives;
    Lifetime _life;
};

// Closes every won level, whatever its kind.
class WinFinishFlow final : public GameFlow {
public:
    static constexpr const char* Referral = "gameplay";
    static constexpr const char* Source = "level_won";
    WinFinishFlow(Ref<IGameplayView> view, std::shared_ptr<Economy::IUserLivesService> userLives, std::shared_ptr<IFinishLevelService> finishLevel,
                  std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<Analytics::IEconomyEventsProvider> economyEvents,
                  std::shared_ptr<ICurrentTileService> currentTile, std::shared_ptr<FinishLevelMetricsService> metrics,
                  std::shared_ptr<RecordCompletedLevel> recordCompletedLevel, std::shared_ptr<IQuestionRewardService> questionReward,
                  std::shared_ptr<Leagues::IGrantLevelCompletedTrophiesAction> grantTrophies);
    void Finish(int starsCollected, bool hasPlayed = true);  // not at a stall that was only looked at

private:
    Ref<IGameplayView> _view;
    std::shared_ptr<Economy::IUserLivesService> _userLives;
    std::shared_ptr<IFinishLevelService> _finishLevel;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<Analytics::IEconomyEventsProvider> _economyEvents;
    std::shared_ptr<ICurrentTileService> _currentTile;
    std::shared_ptr<FinishLevelMetricsService> _metrics;
    std::shared_ptr<RecordCompletedLevel> _recordCompletedLevel;
    std::shared_ptr<IQuestionRewardService> _questionReward;
    std::shared_ptr<Leagues::IGrantLevelCompletedTrophiesAction> _grantTrophies;
};

// Closes every lost level, and every entry refused for lack of lives.
class LoseFinishFlow final : public GameFlow {
public:
    LoseFinishFlow(Ref<IGameplayView> view, std::shared_ptr<GameplayFeatureCheckerGateway> featureChecker)
        : _view(std::move(view)), _featureChecker(std::move(featureChecker)) {}
    Observable<Unit> Finish();

private:
    Ref<IGameplayView> _view;
    std::shared_ptr<GameplayFeatureCheckerGateway> _featureChecker;
    Lifetime _life;
};

// Two other ends of a lost level, which the table doesn't use: the level again, if there is a life for it, or the game
// left as lost.
class RetryFlow final : public GameFlow {
public:
    RetryFlow(Ref<IGameplayView> view, std::shared_ptr<IGameplayTracker> tracker, std::shared_ptr<IEventFactory> eventFactory,
              std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<Ads::IAdsProvider> ads, std::shared_ptr<ValidateLivesGateway> validateLives)
        : _view(std::move(view)), _tracker(std::move(tracker)), _eventFactory(std::move(eventFactory)), _notifyEvent(std::move(notifyEvent)),
          _ads(std::move(ads)), _validateLives(std::move(validateLives)) {}
    Observable<Unit> Finish(const Trivia::LevelResult& result);

private:
    Ref<IGameplayView> _view;
    std::shared_ptr<IGameplayTracker> _tracker;
    std::shared_ptr<IEventFactory> _eventFactory;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<Ads::IAdsProvider> _ads;
    std::shared_ptr<ValidateLivesGateway> _validateLives;
    Lifetime _life;
};

class NotRetryFlow final : public GameFlow {
public:
    NotRetryFlow(std::shared_ptr<Ads::IAdsProvider> ads, std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<IGameplayTracker> tracker)
        : _ads(std::move(ads)), _notifyEvent(std::move(notifyEvent)), _tracker(std::move(tracker)) {}
    void Finish(const Trivia::LevelResult& result);

private:
    std::shared_ptr<Ads::IAdsProvider> _ads;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<IGameplayTracker> _tracker;
    Lifetime _life;
};

}  // namespace Vandrel::Board
