#pragma once

#include "foundation/event.h"
#include "views/tiles/simple_tiles.h"

namespace Vandrel::Board {

class FinishTileFeedbackBase : public Component, public IFinishTileFeedback {
public:
    void Initialize(const Ref<IPlayerView>& player) { _playerView = player; }

protected:
    Ref<Animator> _animator = Field("animator", &_animator, Ref<Animator>());
    Ref<IPlayerView> _playerView;
};

// The finish's celebration, the pawn's, and the board's last story.
class FinishTileFeedbackMain final : public FinishTileFeedbackBase {
public:
    void Initialize(const Ref<IPlayerView>& player, BoardStory story) { _playerView = player, _story = std::move(story); }
    Observable<Unit> Execute(bool win) override;

private:
    Observable<Unit> FinishAnimation();

    AwaitedStates _awaited{this, &_animator, {"FinishTileFeedback"}};
    BoardStory _story;
};

// The end of the board: no move leads past it, and playing it ends the board.
class FinishTileView final : public TileBaseView {
public:
    void Initialize(const Ref<IPlayerView>& player, std::shared_ptr<IFinishOutcomeResolver> outcome, BoardStory story);
    Ref<IFinishTileFeedback> FinishTileFeedback() const { return _finishTileFeedback; }

    Observable<Trivia::LevelResult> Play() override;
    bool IsMovementBlocker() override { return true; }
    Observable<Ref<ITile>> Move(int, int) override { return Observable<Ref<ITile>>::Return(Self()); }
    TileType GetTileType() override { return TileType::Finish; }
    LevelType GetLevelType() override { return LevelType::Regular; }
    int GetLevelNumber() override { return -1; }
    int GetNumberOfQuestions() override { return 0; }

private:
    Ref<FinishTileFeedbackMain> _finishTileFeedback = Field("finishTileFeedback", &_finishTileFeedback);
    std::shared_ptr<IFinishOutcomeResolver> _outcome;
};

}  // namespace Vandrel::Board
