#pragma once

#include "spare/dice_result.h"
#include "spare/feedback.h"
#include "views/movement/player_view.h"
#include "views/widgets/common.h"

namespace Vandrel::Board {

class FeedbackView final : public Component, public IFeedbackView {
public:
    // At each load of a board. Its number is shown only where boards come at random.
    void Initialize(const std::shared_ptr<Audio::IAudioContext>& audio, bool useRandomBoards, const std::string& boardId);

    Observable<Unit> ShowFirstSpinFeedback() override { return Play("firstSpin", "FeedbackViewFirstSpin"); }
    Observable<Unit> ShowOwnTileFeedback() override { return Play("ownTile", "FeedbackViewOwnTile"); }
    Observable<Unit> ShowHoleFeedback() override { return Play("chuteTile", "FeedbackViewChuteTile"); }
    Observable<Unit> ShowOpponentTileFeedback() override { return Play("opponentTile", "FeedbackViewOpponentTile"); }
    Observable<Unit> ShowUnlockCharacterFeedback(Trivia::QuestionCategory category) override;
    Observable<Unit> ShowUnlockedCharacterFeedback(Trivia::QuestionCategory category) override;
    Observable<Unit> ShowFirstSpinForestFeedback(int maximumMushrooms) override;
    Observable<Unit> ShowStartChallengeFeedback() override { return Play("startChallenge", "FeedbackViewStartChallenge"); }
    Observable<Unit> ShowChallengeLostFeedback() override { return Play("challengeLost", "FeedbackViewChallengeLost"); }
    Observable<Unit> ShowUnlockedMushroomsFeedback() override { return Play("unlockedMushrooms", "FeedbackViewUnlockedMushrooms"); }
    Observable<Unit> ShowSpinAgainFeedback() override { return Play("spinAgain", "FeedbackViewSpinAgain"); }
    Observable<Unit> ShowRollNumberFeedback(int number, bool hasDoubleDice, DiceValues slotValues) {
        return _diceResultFeedbackView->ShowRollNumberFeedback(number, hasDoubleDice, slotValues);
    }

private:
    using Label = Translation::ParameterizedLocalizedTextMeshPro;
    Observable<Unit> Play(const char* trigger, const char* state, std::function<void(FeedbackView&)> fill = {});
    void UpdateCharacter(Trivia::QuestionCategory category);

    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this,
                           &_animator,
                           {"FeedbackViewSpinAgain", "FeedbackViewOpponentTile", "FeedbackViewChuteTile", "FeedbackViewOwnTile",
                            "FeedbackViewFirstSpin", "FeedbackViewUnlockCharacter", "FeedbackViewUnlockedCharacter", "FeedbackViewFirstSpinForest",
                            "FeedbackViewStartChallenge", "FeedbackViewChallengeLost", "FeedbackViewUnlockedMushrooms"}};
    Ref<DiceResultFeedbackView> _diceResultFeedbackView = Field("diceResult", &_diceResultFeedbackView);
    Ref<Label> _unlockCharacterTitleLabel = Field("unlockCharacterTitle", &_unlockCharacterTitleLabel);
    Ref<Label> _unlockedCharacterTitleLabel = Field("unlockedCharacterTitle", &_unlockedCharacterTitleLabel);
    Ref<Label> _firstSpinForestTitleLabel = Field("firstSpinForestTitle", &_firstSpinForestTitleLabel);
    Ref<BoardNumberView> _boardNumber = Field("boardNumber", &_boardNumber);
    // One a category, from the first one on.
    std::vector<Ref<SceneObject>> _lockedCharacters = Field("lockedCharacters", &_lockedCharacters);
    std::vector<Ref<SceneObject>> _unlockedCharacters = Field("unlockedCharacters", &_unlockedCharacters);
    std::vector<Colour> _characterColors = Field("characterColors", &_characterColors);
};

}  // namespace Vandrel::Board
