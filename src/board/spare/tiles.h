#pragma once

#include "views/tiles/finish_tile.h"

// For boards that have more than levels between their ends.
namespace Vandrel::Board {

class FinishTileFeedbackForest final : public FinishTileFeedbackBase {
public:
    Observable<Unit> Execute(bool win) override;

private:
    AwaitedStates _awaited{this, &_animator, {"RouletteWin", "ForestRestart"}};
};

class FinishTileFeedbackMaze final : public FinishTileFeedbackBase {
public:
    Observable<Unit> Execute(bool win) override;

private:
    AwaitedStates _awaited{this, &_animator, {"RouletteWin"}};
};

// A step of the way without a level.
class PathTileView final : public TileBaseView {
public:
    void SetWay(const Ref<ITileMovementBehaviour>& movement, int) override { _movement = movement; }
    Observable<Trivia::LevelResult> Play() override { return Observable<Trivia::LevelResult>::Return(SuccessResult()); }
    Observable<Ref<ITile>> Move(int currentPosition, int targetPosition) override { return _movement->Execute(currentPosition, targetPosition); }
    TileType GetTileType() override { return TileType::Path; }
    LevelType GetLevelType() override { return LevelType::Streak; }
    int GetLevelNumber() override { return 0; }
    int GetNumberOfQuestions() override { return 0; }

private:
    Ref<ITileMovementBehaviour> _movement;
};

// Scenery on the way: the pawn passes over it to the next tile, and plays that.
class DecorationTileView final : public TileBaseView {
public:
    void SetWay(const Ref<ITileMovementBehaviour>& movement, int position) override { _movement = movement, _position = position; }
    Observable<Trivia::LevelResult> Play() override;
    Observable<Ref<ITile>> Move(int, int) override { throw std::logic_error("the pawn leaves a decoration only by playing it"); }
    TileType GetTileType() override { return TileType::Decoration; }
    LevelType GetLevelType() override { return LevelType::Streak; }
    int GetLevelNumber() override { return 0; }
    int GetNumberOfQuestions() override { return 0; }

private:
    Ref<ITileMovementBehaviour> _movement;
    int _position = 0;
};

}  // namespace Vandrel::Board
