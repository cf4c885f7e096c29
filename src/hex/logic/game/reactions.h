#pragma once

#include "logic/game/game_end.h"
#include "logic/game/rewards.h"
#include "logic/turn/turn.h"

namespace Vandrel::Hex {

// What follows from what happens on the map. The bus delivers at once and in the order of subscription, and the turn relies
// on that: after a right answer the cat moves, then its tile is completed, and the next hint comes last.
class GameReactions {
public:
    struct Parts {
        std::shared_ptr<LevelInPlay> Level;
        std::shared_ptr<HexGameConfig> Config;
        std::shared_ptr<ICoreGameplayEventBus> EventBus;
        std::shared_ptr<TilesInteractabilityService> Touches;
        std::shared_ptr<GridTilesService> Tiles;
        std::shared_ptr<CharacterMovement> Movement;
        std::shared_ptr<Hex::ExplodeTiles> ExplodeTiles;
        std::shared_ptr<TryToEnlightenTile> Hint;
        std::shared_ptr<CheckGameEnd> End;
        std::shared_ptr<WinTileReward> Rewards;
        std::shared_ptr<HexMetrics> Metrics;
        std::shared_ptr<HexQuestionGateway> Questions;
        std::shared_ptr<IHexGameplayNavigator> Navigator;
    };
    explicit GameReactions(Parts parts);

private:
    void AskQuestions();
    void MoveAndComplete();
    void GiveHints();
    void EndGame();

    template <class E, class F>
    void On(F react) {
        _parts.EventBus->Receive<E>().Subscribe(_life, react);
    }
    // No tile takes a touch until this is over; an error is the end of it, too.
    template <class T>
    void Run(const Observable<T>& outcome) {
        _parts.Touches->During(outcome.OrLog()).Subscribe(_life);
    }
    void Ask(const Observable<QuestionAnsweredEvent>& question);
    void ChooseCategoryOfStar(Category ofTile);
    void Close(const CloseGameEvent& result) { _parts.EventBus->Publish(result); }

    Parts _parts;
    bool _finished = false;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
