#pragma once

#include "board/stars.h"
#include "hex/game_events.h"
#include "logic/game/metrics.h"
#include "logic/turn/grid_tiles.h"

namespace Vandrel::Hex {

enum class GameLostReason { None, NoPathToEnd, AllStarsBlocked, AllPathsToStarsBlocked, TaskOutOfReach };

// Whether a level can still be won without paying. Only looks: offers ask it about maps that aren't.
class LostGameConditionsService {
public:
    static GameLostReason FindGameLostReason(const HexagonalGrid& grid, const LevelInPlay& level);
    static GameLostReason FindGameLostReason(const HexagonalGrid& grid, const HexSubLevelConfiguration& level, const std::set<Coordinates>& reach,
                                             int starsWon);
};

// Notices that a level is won or lost, and tells it with GameFinishedEvent.
class CheckGameEnd {
public:
    CheckGameEnd(std::shared_ptr<LevelInPlay> level, MessageBroker eventBus) : _level(std::move(level)), _eventBus(std::move(eventBus)) {}
    void CheckWinGame();
    void CheckLoseGame(const std::string& cause);

private:
    std::shared_ptr<LevelInPlay> _level;
    MessageBroker _eventBus;
};

// What stays of a level that has been played.
class FinishCurrentLevel {
public:
    FinishCurrentLevel(std::shared_ptr<LevelInPlay> level, std::shared_ptr<HexMetrics> metrics, std::shared_ptr<HexAttempts> attempts,
                       std::shared_ptr<Board::ILevelTimesPlayedRepository> timesPlayed, std::shared_ptr<Board::ILevelStarsService> stars)
        : _level(std::move(level)), _metrics(std::move(metrics)), _attempts(std::move(attempts)), _timesPlayed(std::move(timesPlayed)),
          _stars(std::move(stars)) {}
    void Execute(const CloseGameEvent& result);

private:
    std::shared_ptr<LevelInPlay> _level;
    std::shared_ptr<HexMetrics> _metrics;
    std::shared_ptr<HexAttempts> _attempts;
    std::shared_ptr<Board::ILevelTimesPlayedRepository> _timesPlayed;
    std::shared_ptr<Board::ILevelStarsService> _stars;
};

}  // namespace Vandrel::Hex
