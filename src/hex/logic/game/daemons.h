#pragma once

#include "logic/game/game_end.h"
#include "logic/game/rewards.h"
#include "logic/turn/turn.h"
#include "streams/broker.h"

// What follows from what happens on the map. The bus delivers at once and in the order of subscription, and the turn relies
// on that: after a right answer the cat moves, then its tile is completed, and the next hint comes last. StartRules creates
// daemons in that order.
namespace Vandrel::Hex {

class HexDaemon {
protected:
    HexDaemon(MessageBroker eventBus, std::shared_ptr<TilesInteractabilityService> touches)
        : _eventBus(std::move(eventBus)), _touches(std::move(touches)) {}

    template <class E, class F>
    void On(F react) {
        _eventBus.Receive<E>().Subscribe(_life, react);
    }
    // No tile takes a touch until this is over; an error is the end of it, too, but not of the daemon.
    template <class T>
    void Run(const Observable<T>& outcome) {
        _touches->During(outcome.OrLog()).Subscribe(_life);
    }

    MessageBroker _eventBus;
    std::shared_ptr<TilesInteractabilityService> _touches;
    Lifetime _life;
};

// Asks what tiles ask.
class QuestionEventsDaemon final : HexDaemon {
public:
    QuestionEventsDaemon(MessageBroker eventBus, std::shared_ptr<TilesInteractabilityService> touches, std::shared_ptr<LevelInPlay> level,
                         std::shared_ptr<HexGameConfig> config, std::shared_ptr<HexQuestionGateway> questions,
                         std::shared_ptr<IHexGameplayNavigator> navigator);

private:
    void Ask(const Observable<QuestionAnsweredEvent>& question);
    void ChooseCategoryOfStar(Category ofTile);

    std::shared_ptr<LevelInPlay> _level;
    std::shared_ptr<HexGameConfig> _config;
    std::shared_ptr<IHexGameplayNavigator> _navigator;
};

// Moves the cat.
class CharacterMovementDaemon final : HexDaemon {
public:
    CharacterMovementDaemon(MessageBroker eventBus, std::shared_ptr<TilesInteractabilityService> touches, std::shared_ptr<HexGameConfig> config,
                            std::shared_ptr<CharacterMovement> movement);
};

// Completes tiles and takes out what was in them, blocks those that the lava reaches.
class TileStateDaemon final : HexDaemon {
public:
    TileStateDaemon(MessageBroker eventBus, std::shared_ptr<TilesInteractabilityService> touches, std::shared_ptr<LevelInPlay> level,
                    std::shared_ptr<GridTilesService> tiles, std::shared_ptr<WinTileReward> rewards, std::shared_ptr<ExplodeTiles> explodeTiles,
                    std::shared_ptr<HexMetrics> metrics);
};

class EnlightenTileDaemon final : HexDaemon {
public:
    EnlightenTileDaemon(MessageBroker eventBus, std::shared_ptr<TilesInteractabilityService> touches, std::shared_ptr<TryToEnlightenTile> hint);
};

// Ends the level once: won, lost or left. Also tells what still keeps the player from it.
class GameFinishedDaemon final : HexDaemon {
public:
    GameFinishedDaemon(MessageBroker eventBus, std::shared_ptr<TilesInteractabilityService> touches, std::shared_ptr<LevelInPlay> level,
                       std::shared_ptr<CheckGameEnd> end, std::shared_ptr<HexMetrics> metrics, std::shared_ptr<IHexGameplayNavigator> navigator);

private:
    void Finish(const GameFinishedEvent& end);
    void Resign();

    std::shared_ptr<LevelInPlay> _level;
    std::shared_ptr<HexMetrics> _metrics;
    std::shared_ptr<IHexGameplayNavigator> _navigator;
    bool _finished = false;
};

}  // namespace Vandrel::Hex
