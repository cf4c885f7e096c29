#pragma once

#include "board/at_rest.h"
#include "board/levels.h"
#include "logic/flow/start_flows.h"

namespace Vandrel::Board {

// The board at rest: the home screen around it, and a tap starts the next level or an old one.
class MapIdleFlow final : public GameFlow {
public:
    MapIdleFlow(Ref<IGameplayView> view, std::shared_ptr<IPlayerGateway> player, std::shared_ptr<DashboardBanner> banner, Observable<EventPtr> events,
                Observable<Unit> onCallToActionClick, Observable<int> onReplayTileClicked, std::shared_ptr<FlowUserResourceGateway> userResources,
                std::shared_ptr<AtRest> atRest);
    void Present();                                // any number of times
    void Leave();                                  // for another screen: no level begins until the board is presented again
    void PlayAgain(int level) { _again = level; }  // as soon as the board comes to rest
    bool PlaysAgain() const { return _again.HasValue(); }
    void SubscribeToChangeLanguage();

private:
    void ShowNoAdsTimer();
    void CallToAction();
    void MoveToReplayTile(int level);
    void Rest();

    Ref<IGameplayView> _view;
    std::shared_ptr<IPlayerGateway> _player;
    std::shared_ptr<DashboardBanner> _banner;
    Observable<EventPtr> _events;
    std::shared_ptr<FlowUserResourceGateway> _userResources;
    std::shared_ptr<AtRest> _atRest;
    Maybe<int> _again;
    bool _isAtRest = false;
    Disposer _timer, _rest;
    Lifetime _life;
};

// From a tap to the level: lives, the goal, and who plays it.
class EnterLevelFlow final : public GameFlow {
public:
    EnterLevelFlow(std::shared_ptr<IGameplayTracker> tracker, Ref<IGameplayView> view, std::shared_ptr<INotifyEvent> notifyEvent,
                   std::shared_ptr<ILevelService> levels, std::shared_ptr<ICurrentTileService> currentTile,
                   std::shared_ptr<IEventFactory> eventFactory, std::shared_ptr<ValidateLivesGateway> validateLives,
                   std::shared_ptr<GameplayFeatureCheckerGateway> featureChecker);
    Observable<Unit> Proceed(bool canClosePopup = true);
    Observable<Unit> ProceedFromLevelSelection();

private:
    Observable<Unit> EnterQuestionLevel(bool fromLevelSelection, bool canClosePopup);
    Observable<bool> ValidateLivesIfNecessary(const Ref<ITile>& tile);
    void Enter(const Ref<ITile>& tile, bool fromLevelSelection);

    std::shared_ptr<IGameplayTracker> _tracker;
    Ref<IGameplayView> _view;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<ILevelService> _levels;
    std::shared_ptr<ICurrentTileService> _currentTile;
    std::shared_ptr<IEventFactory> _eventFactory;
    std::shared_ptr<ValidateLivesGateway> _validateLives;
    std::shared_ptr<GameplayFeatureCheckerGateway> _featureChecker;
    Lifetime _life;
};

}  // namespace Vandrel::Board
