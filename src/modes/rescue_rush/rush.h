#pragma once

#include "economy/power_up.h"
#include "modes/rescue_rush.h"
#include "trivia/question_service.h"

// What the rules of a level against the clock work with.
namespace Vandrel::Modes::RescueRush {

using Economy::PowerUpId;  // only the right answer is for sale here

struct RushAnotherChanceResult {
    Trivia::QuestionPtr NextQuestion;
    bool WasAccepted = false;
};

class IRushConfig {
public:
    virtual ~IRushConfig() = default;
    virtual int MagicAnswerPrice() const = 0;
    virtual TimeSpan SkipButtonCooldown() const = 0;
    virtual TimeSpan IncorrectQuestionDecreaseTime() const = 0;
    virtual TimeSpan CorrectQuestionIncreaseTime() const = 0;
    virtual bool IsEasyQuestionForAnotherChanceEnabled() const = 0;
};

class IRushUserInventoryService {
public:
    virtual ~IRushUserInventoryService() = default;
    virtual Observable<bool> CanAffordAndConsume(PowerUpId powerUpId, const std::string& questionId) = 0;
    virtual Observable<std::int64_t> GetPowerUpStock(PowerUpId powerUpId) = 0;
    virtual Observable<std::int64_t> GetCurrentCoinsAmount() = 0;
};

class IRushAnotherChancePresenter {
public:
    virtual ~IRushAnotherChancePresenter() = default;
    virtual Observable<RushAnotherChanceResult> Show(const Trivia::QuestionPtr& nextQuestion, const Trivia::QuestionPtr& fallbackQuestion,
                                                     int currentStreak, int streakLength) = 0;
};

// The screen. Whatever is chosen on it locks its answers and buttons until it is told what comes next.
class IRushView {
public:
    virtual ~IRushView() = default;
    virtual Observable<int> OnAnswerSelected() = 0;  // which option
    virtual Observable<PowerUpId> OnPowerUpSelected() = 0;
    virtual Observable<PowerUpId> OnPowerUpConsumed() = 0;  // after UsePowerUp
    virtual Observable<Unit> OnAutoWinSelected() = 0;
    virtual Observable<Unit> OnSkipButtonSelected() = 0;
    // Done when it has come in.
    virtual Observable<Unit> ShowQuestion(const std::string& question, const std::vector<std::string>& options, int right) = 0;
    virtual void SetImage(const Sprite& image) = 0;
    virtual void SetColorBackground(int currentMap, bool isBoss) = 0;
    virtual void SetColorBackgroundCoin(int currentMap, bool isBoss) = 0;
    virtual void HideImage() = 0;
    virtual void SetTimer(int timeRemain) = 0;
    virtual void DecreaseTimer(int amount, int currentTime) = 0;
    virtual void IncreaseTimer(int amount, int currentTime) = 0;
    virtual void SetMaxTimerValueInSeconds(double timeInSeconds) = 0;
    virtual void UsePowerUp(PowerUpId powerUpId) = 0;
    virtual void UpdateMagicAnswerCost(int configPowerUpPrice, std::int64_t powerUpStock) = 0;
    virtual void Show() = 0;
    virtual Observable<Unit> Hide() = 0;
    virtual void UpdateCoins(std::int64_t coins) = 0;
    virtual void SetSkipButtonCooldown(TimeSpan duration) = 0;
    virtual void SetCorrectAnswersRequired(int correctAnswersRequired) = 0;
    virtual void SetCharacterAndClockByCategory(Trivia::QuestionCategory category) = 0;
    virtual void ShowCannotAffordPowerUp() = 0;
    virtual void ShowPowerUpNotPaid() = 0;  // for want of a connection: it can be tried again
    virtual void ShowRushHeaderByMap(int currentMap) = 0;
    virtual void ShowCharacterForBoss(int currentMap, Trivia::QuestionCategory category) = 0;
    virtual void SetBossMapAndClock(int currentMap, Trivia::QuestionCategory category) = 0;
    virtual void TriggerBossLaughAnimation() = 0;
    virtual void TriggerBossAngryAnimation() = 0;
    virtual void TriggerBossMoreAngryAnimation() = 0;
    virtual void LemmaRefreshAnimation() = 0;
    virtual Observable<Unit> ShowIncorrectAnswerFeedback(int chosen) = 0;
    virtual Observable<Unit> ShowCorrectAnswerFeedback(int chosen) = 0;
};

}  // namespace Vandrel::Modes::RescueRush
