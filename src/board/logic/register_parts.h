#pragma once

#include "board/boards.h"
#include "board/camera.h"
#include "board/flow.h"
#include "board/gateways.h"
#include "board/movement.h"
#include "board/tracker.h"
#include "board/turn.h"

// For the board's own register files: what they hand to its classes, and nobody else needs. One of each for all.
namespace Vandrel::Board {

class InitializePlayer;
struct TilesAround;

void RegisterLevels();  // levels, maps, stars, and where the player starts

std::shared_ptr<IBoardService> Boards();
std::shared_ptr<IFlowCurrentState> CurrentState();
std::shared_ptr<IFinishLevelService> WonLevels();
std::shared_ptr<IMapStartedRepository> StartedMaps();
std::shared_ptr<IGameplayMetricsGateway> BonusMetrics();
std::shared_ptr<IQuestionRewardService> ChestsOfLevels();

// After each login, in this order.
Observable<Unit> LoadLevels();
std::shared_ptr<InitializePlayer> PlayersPlace();

// What the turns ask of lives, coins, switches, stars and star gates.
std::shared_ptr<ValidateLivesGateway> LivesCheck();
std::shared_ptr<FlowUserResourceGateway> TurnResources();
std::shared_ptr<GameplayFeatureCheckerGateway> TurnSwitches();
std::shared_ptr<IFlowCoreGameplayGateway> PlayedLevels();
std::shared_ptr<IFlowPaywallGateway> StarGates();

std::shared_ptr<CameraViewSlot> Camera();
TilesAround AroundThePawn();

}  // namespace Vandrel::Board
