#pragma once

#include "engine/field.h"
#include "streams/observable.h"
#include "trivia/question.h"

namespace Vandrel::Trivia {

// The screen on which a board level's questions are asked. It shows what it is told and reports presses.
class IQuestionView {
public:
    virtual ~IQuestionView() = default;
    virtual Observable<Unit> OnBombPowerUpUsed() = 0;
    virtual Observable<Unit> OnMagicAnswerPowerUpUsed() = 0;
    virtual Observable<Unit> Show(const IQuestionPtr& question, const QuestionQuery& query, bool isLastTrivia, bool isChallenge,
                                  bool isAnotherChance) = 0;
    virtual void ShowOptions(const std::vector<std::string>& answers) = 0;
    virtual void ShowAnswerFeedback(bool correct, int index) = 0;
    virtual void CompleteFlow(const std::string& chosenAnswer) = 0;
    virtual Observable<Unit> ShowIntro(const QuestionQuery& query, bool refresh, bool isChallenge) = 0;
    virtual void ShowQuestionText(const TriviaClue& clue) = 0;
    virtual Observable<Unit> ShowCorrect() = 0;
    virtual Observable<Unit> ShowIncorrect() = 0;
    virtual Observable<Unit> ShowIncorrectWithRetries(int retries) = 0;
    virtual void SetTimer(int seconds) = 0;
    virtual Observable<Unit> ShowQuestionRate(const IQuestionPtr& question) = 0;
    virtual void ShowCorrectAnswer(int correctIndex) = 0;
    virtual void SetImage(const Sprite& picture) = 0;
    virtual void HideImage() = 0;
    virtual void SetCoinsLabel(std::int64_t coins) = 0;
    virtual void EnablePowerUpButtons() = 0;
    virtual void DisablePowerUpButtons() = 0;
    virtual void SetLowTimerAnimation(bool isActive) = 0;
    virtual void DiscardOptions(const std::vector<int>& indexes) = 0;
    virtual Observable<Unit> LeadTo(int index) = 0;  // by magic
    virtual Observable<bool> OnAnswer(int retries) = 0;
    virtual Observable<Unit> Hide() = 0;
    virtual Observable<Unit> ShowTimeOut() = 0;
    virtual void SetMedalsIcon(bool isActive) = 0;
    virtual void EnableOptions() = 0;
    virtual void DisableOptions() = 0;
    virtual void ShowNoCoinsFeedback() = 0;
    virtual void ShowNoConnectionFeedback() = 0;  // a power-up couldn't be paid for
    virtual void SetAskForMiniShop(bool wasAsked) = 0;
    virtual void SetBombPowerUpAsInteractable(bool canBombBeUsed) = 0;
    virtual void SetRightAnswerPowerUpAsInteractable(bool canRightAnswerBeUsed) = 0;
    virtual void EnableCheatButton() = 0;
    virtual void DisableCheatButton() = 0;
    virtual void ShowCheatOptionAsCorrect(int correctIndex) = 0;
    virtual void InitializeStreakView(int numberOfQuestions) = 0;
    virtual Observable<Unit> ShowRowStreak() = 0;
    virtual void HideRowStreak() = 0;
    virtual void UpdateTotalQuestionsWith(int numberOfQuestions) = 0;
    virtual void ResetCurrentStreak() = 0;
    virtual void InitializeAttemptStreakView(int retries) = 0;
    virtual Observable<Unit> ShowAttemptsStreak(int retries) = 0;
    virtual Observable<Unit> ShowTimeOutWithRetries(int retries) = 0;
    virtual void AnotherChanceShown() = 0;
    virtual void ShowPowerUpsButtonsFeedback() = 0;
    virtual void SetBackground(const std::string& boardId) = 0;
    virtual void UpdateBombsPowerUpLabel(int amount) = 0;
    virtual void UpdateMagicAnswerPowerUpLabel(int amount) = 0;
};

}  // namespace Vandrel::Trivia
