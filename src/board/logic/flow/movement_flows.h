#pragma once

#include "logic/flow/start_flows.h"
#include "logic/motion/player_movement.h"
#include "missions/feedback.h"
#include "streams/broker.h"

namespace Vandrel::Board {

// Shows the won level as won and sets off for the next one.
class MoveOnMapFlow final : public GameFlow {
public:
    MoveOnMapFlow(std::shared_ptr<ICurrentTileService> currentTile, std::shared_ptr<DashboardBanner> banner,
                  std::shared_ptr<Missions::IClassicMissionsFeedback> missionsFeedback, std::shared_ptr<IFlowCoreGameplayGateway> coreGameplay);
    Observable<Unit> Move();
    void MoveFromEmptyTile();  // from a tile without a level

private:
    std::shared_ptr<ICurrentTileService> _currentTile;
    std::shared_ptr<DashboardBanner> _banner;
    std::shared_ptr<Missions::IClassicMissionsFeedback> _missionsFeedback;
    std::shared_ptr<IFlowCoreGameplayGateway> _coreGameplay;
    Lifetime _life;
};

// Walks the pawn to the next tile that isn't a mere path, and decides whether the player stays there.
class GameLoopFlow final : public GameFlow {
public:
    GameLoopFlow(Ref<IGameplayView> view, std::shared_ptr<IPlayerGateway> player, std::shared_ptr<IAdvancePlayer> advancePlayer,
                 std::shared_ptr<ITileRepository> tiles, std::shared_ptr<ICurrentTileService> currentTile,
                 std::shared_ptr<IFlowPaywallGateway> paywall, std::shared_ptr<Hex::IHexGameConfigGateway> hexConfig, MessageBroker eventBus,
                 std::shared_ptr<AutoAdvanceService> autoAdvance, std::shared_ptr<IMapStartedRepository> mapStarted);
    Observable<Unit> Run();

private:
    Observable<Ref<ITile>> GoOn();
    int StepsToGo();
    Observable<bool> GoesOn();

    Ref<IGameplayView> _view;
    std::shared_ptr<IPlayerGateway> _player;
    std::shared_ptr<IAdvancePlayer> _advancePlayer;
    std::shared_ptr<ITileRepository> _tiles;
    std::shared_ptr<ICurrentTileService> _currentTile;
    std::shared_ptr<IFlowPaywallGateway> _paywall;
    std::shared_ptr<Hex::IHexGameConfigGateway> _hexConfig;
    MessageBroker _eventBus;
    std::shared_ptr<AutoAdvanceService> _autoAdvance;
    std::shared_ptr<IMapStartedRepository> _mapStarted;
    Lifetime _life;
};

// Takes the pawn back to a level that was won before.
class ReplayMovementFlow final : public GameFlow {
public:
    ReplayMovementFlow(std::shared_ptr<MovePlayerToReplayTile> movePlayer, std::shared_ptr<ToggleProgressRewardHudByLevel> toggleProgressHud,
                       std::shared_ptr<IFlowPaywallGateway> paywall)
        : _movePlayer(std::move(movePlayer)), _toggleProgressHud(std::move(toggleProgressHud)), _paywall(std::move(paywall)) {}
    Observable<Unit> Proceed(int level);

private:
    std::shared_ptr<MovePlayerToReplayTile> _movePlayer;
    std::shared_ptr<ToggleProgressRewardHudByLevel> _toggleProgressHud;
    std::shared_ptr<IFlowPaywallGateway> _paywall;
    Lifetime _life;
};

}  // namespace Vandrel::Board
