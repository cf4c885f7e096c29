#pragma once

#include "board/board_ends.h"
#include "board/movement.h"
#include "board/pawn.h"
#include "engine/animator.h"
#include "ui/narrative_slides.h"

namespace Vandrel {
class INotifyEvent;
}

namespace Vandrel::Board {

// What every tile does unless it has something to show: it answers at once.
class TileBaseView : public Component, public virtual ITile {
public:
    Observable<Unit> ShowLevelAsAvailable() override { return Observable<Unit>::Return({}); }
    Observable<Ref<ITile>> ShowLevelAsActive() override { return Observable<Ref<ITile>>::Return(Self()); }
    void ResetAnimation() override {}
    Observable<bool> ShowIntro() override { return Observable<bool>::Return(true); }
    Vec2 GetPivotPosition() override { return _pivotPosition->WorldPosition(); }
    Ref<SceneObject> GetPivotTransform() override { return _pivotPosition; }
    bool IsMovementBlocker() override { return false; }
    void UpdateTileNumber() override {}
    Observable<bool> ShowGoalPopup(bool) override { return Observable<bool>::Return(true); }
    Observable<Unit> ShowLevelAsCompleteForFirstTime() override { return Observable<Unit>::Return({}); }
    Observable<Unit> ShowRewardCompleted() override { return Observable<Unit>::Return({}); }
    virtual void SetWay(const Ref<ITileMovementBehaviour>& /*movement*/, int /*position*/) {}  // all that tiles without a level or story need

protected:
    Ref<ITile> Self() { return Ref<TileBaseView>(this); }
    static Trivia::LevelResult SuccessResult() { return {.Success = true}; }

    Ref<SceneObject> _pivotPosition = Field("pivotPosition", &_pivotPosition);
};

// What is told at a board's start or finish.
struct BoardStory {
    Ref<Ui::INarrativeSlidesView> Slides;  // absent: nothing
    std::shared_ptr<INotifyEvent> NotifyEvent;
    std::string BoardId;
    int BoardNumber = 0;
    void Tell(std::function<void()> onEnd) const;
};

// The start tile's greeting: its animation, the board's story, and the pawn that appears.
class StartTileFeedbackMain final : public Component, public IStartTileFeedback {
public:
    void Initialize(const Ref<IPlayerView>& player, BoardStory story) { _player = player, _story = std::move(story); }
    void SetFirstTimeAtLevelAnimation();  // the pawn isn't there yet
    Observable<Unit> Execute() override;
    void OnDisabled() override { _disposables.Clear(); }

private:
    Observable<Unit> StartAnimation();

    Ref<Animator> _animator = Field("animator", &_animator, Ref<Animator>());
    AwaitedStates _awaited{this, &_animator, {"StartTileFeedback"}};
    Ref<IPlayerView> _player;
    BoardStory _story;
    Disposer _disposables;
};

class StartTileView final : public TileBaseView {
public:
    void Initialize(const Ref<ITileMovementBehaviour>& movement, std::shared_ptr<IStartOutcomeResolver> outcome, const Ref<IPlayerView>& player,
                    BoardStory story);
    Ref<IStartTileFeedback> StartTileFeedback() const { return _startTileFeedback; }
    void RunInitialState() { _startTileFeedback->SetFirstTimeAtLevelAnimation(); }

    Observable<Trivia::LevelResult> Play() override;
    Observable<Ref<ITile>> Move(int currentPosition, int targetPosition) override { return _movement->Execute(currentPosition, targetPosition); }
    TileType GetTileType() override { return TileType::Start; }
    LevelType GetLevelType() override { return LevelType::Streak; }
    int GetLevelNumber() override { return 0; }
    int GetNumberOfQuestions() override { return 0; }

private:
    Ref<StartTileFeedbackMain> _startTileFeedback = Field("startTileFeedback", &_startTileFeedback);
    Ref<ITileMovementBehaviour> _movement;
    std::shared_ptr<IStartOutcomeResolver> _outcome;
};

// Tiles fade in ahead of the pawn.
class TileAlphaUpdater final : public ITileAlphaUpdater {
public:
    void Execute(int tileIndex, const Ref<ITileAlphaUpdateable>& tile, int playerPosition) override;
};
class TileColorUpdater final : public ITileColorUpdater {
public:
    void Execute(int tileIndex, const Ref<ITileColorUpdateable>& tile, int playerPosition) override;
};

// To which side the pawn goes through a door.
enum class EnterExitPlayerAnimationDirection { Left = 0, Right = 1 };
inline int GetFlipScale(EnterExitPlayerAnimationDirection direction) { return direction == EnterExitPlayerAnimationDirection::Right ? 1 : -1; }

}  // namespace Vandrel::Board
