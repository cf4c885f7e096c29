#pragma once

#include "economy/amount_text.h"
#include "rescue_rush/rush.h"
#include "rescue_rush/rush_header.h"
#include "rescue_rush/rush_widgets.h"
#include "trivia/option_view.h"
#include "trivia/power_up_button.h"
#include "trivia/question_arrangement.h"

namespace Vandrel::Modes::RescueRush {

// The screen of a level against the clock.
class RushView final : public Component, public IRushView {
public:
    Observable<int> OnAnswerSelected() override { return _onAnswerSelected; }
    Observable<PowerUpId> OnPowerUpSelected() override { return _onPowerUpSelected; }
    Observable<PowerUpId> OnPowerUpConsumed() override { return _onPowerUpConsumed; }
    Observable<Unit> OnAutoWinSelected() override { return _onAutoWinSelected; }
    Observable<Unit> OnSkipButtonSelected() override { return _onSkipButtonSelected; }
    Observable<Unit> ShowQuestion(const std::string& question, const std::vector<std::string>& options, int right) override;
    void SetImage(const Sprite& image) override;
    void SetColorBackground(int currentMap, bool isBoss) override;
    void SetColorBackgroundCoin(int currentMap, bool isBoss) override;
    void HideImage() override;
    void SetTimer(int timeRemain) override;
    void DecreaseTimer(int amount, int currentTime) override;
    void IncreaseTimer(int amount, int currentTime) override;
    void SetMaxTimerValueInSeconds(double timeInSeconds) override;
    void UsePowerUp(PowerUpId powerUpId) override;
    void UpdateMagicAnswerCost(int configPowerUpPrice, std::int64_t powerUpStock) override;
    void Show() override;
    Observable<Unit> Hide() override;
    void UpdateCoins(std::int64_t coins) override { _coinsLabel->SetValue(Economy::AmountText(coins)); }
    void SetSkipButtonCooldown(TimeSpan duration) override { _skipQuestionButton->Initialize(duration); }
    void SetCorrectAnswersRequired(int correctAnswersRequired) override;
    void SetCharacterAndClockByCategory(Trivia::QuestionCategory category) override;
    void ShowCannotAffordPowerUp() override;
    void ShowPowerUpNotPaid() override;
    void ShowRushHeaderByMap(int currentMap) override { _rushHeaderCharacterView->SetActiveObjectsForMap(currentMap); }
    void ShowCharacterForBoss(int currentMap, Trivia::QuestionCategory category) override;
    void SetBossMapAndClock(int currentMap, Trivia::QuestionCategory category) override;
    void TriggerBossLaughAnimation() override { _rushHeaderCharacterView->TriggerBossLaughAnimation(); }
    void TriggerBossAngryAnimation() override { _rushHeaderCharacterView->TriggerBossAngryAnimation(); }
    void TriggerBossMoreAngryAnimation() override { _rushHeaderCharacterView->TriggerBossMoreAngryAnimation(); }
    void LemmaRefreshAnimation() override;
    Observable<Unit> ShowIncorrectAnswerFeedback(int chosen) override;
    Observable<Unit> ShowCorrectAnswerFeedback(int chosen) override;

private:
    void OnCreated() override;
    void ShowOptions(const std::vector<std::string>& options);
    void EnableButtons(bool on);
    void Press(int option);
    void ShowNote(const char* tid);  // why magic can't be had
    void Paint(Trivia::QuestionCategory category);
    Observable<Unit> Play(const char* trigger, const char* state);

    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"QuendaleLemmaIn", "QuendaleLemmaOut", "QuendaleLemmaCorrect", "QuendaleLemmaIncorrect"}};
    std::vector<Ref<Trivia::QuestionOptionView>> _options = Field("options", &_options);
    std::vector<Colour> _backgroundColors = Field("backgroundColors", &_backgroundColors);  // one a board
    std::vector<Colour> _coinBackgroundColors = Field("coinBackgroundColors", &_coinBackgroundColors);
    Colour _bossBackgroundColor = Field("bossBackgroundColor", &_bossBackgroundColor);
    Colour _bossCoinBackgroundColor = Field("bossCoinBackgroundColor", &_bossCoinBackgroundColor);
    Ref<Text> _questionLabel = Field("questionLabel", &_questionLabel);
    Ref<Image> _imageLabel = Field("imageLabel", &_imageLabel);
    Ref<Trivia::QuestionArrangement> _arrangement = Field("arrangement", &_arrangement);
    Ref<Text> _correctLabel = Field("correctLabel", &_correctLabel);
    Ref<Text> _incorrectLabel = Field("incorrectLabel", &_incorrectLabel);
    Ref<Text> _coinsLabel = Field("coinsLabel", &_coinsLabel);
    Ref<TimerView> _timerView = Field("timerView", &_timerView);
    Ref<RushHeaderCharacterView> _rushHeaderCharacterView = Field("header", &_rushHeaderCharacterView);
    Ref<RushStreaksContainerView> _streaksContainerView = Field("streaks", &_streaksContainerView);
    Ref<Trivia::PowerUpButtonView> _rightAnswer = Field("rightAnswer", &_rightAnswer);
    Ref<Button> _rightAnswerButton = Field("rightAnswerButton", &_rightAnswerButton);
    Ref<Animator> _notes = Field("notes", &_notes);
    Ref<Text> _note = Field("note", &_note);
    Ref<SkipQuestionButton> _skipQuestionButton = Field("skipQuestionButton", &_skipQuestionButton);
    Ref<Image> _background = Field("background", &_background);
    Ref<Image> _coinsBackground = Field("coinsBackground", &_coinsBackground);
    Ref<Button> _rushWinButton = Field("rushWinButton", &_rushWinButton);  // for who builds the game

    Subject<int> _onAnswerSelected;
    Subject<PowerUpId> _onPowerUpSelected, _onPowerUpConsumed;
    Subject<Unit> _onAutoWinSelected, _onSkipButtonSelected;
    int _right = 0;  // option
    int _correctAnswersIndex = 0, _correctAnswersRequired = 0;
    double _maxTimerValue = 1;
};

}  // namespace Vandrel::Modes::RescueRush
