#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "rescue_rush/rush_header.h"
#include "trivia/question.h"

// A header with the category's title, for templates that want one above a rescue's questions.
namespace Vandrel::Modes::RescueRush {

class RushQuestionStreakView final : public Component {
public:
    void Initialize(int totalQuestions);
    void UpdateStreak();  // one more is right
    void ShowIncorrectFeedback() { _animator->SetTrigger("incorrect"); }
    void ShowRowStreak() { _streakContainer->UnlockLevelsTill(_progress, _totalQuestions); }
    void HideStreakView() { _streakContainer->Hide(); }

private:
    Ref<Text> _streakText = Field("streakText", &_streakText);
    Ref<Animator> _animator = Field("animator", &_animator);
    Ref<RushStreaksContainerView> _streakContainer = Field("streakContainer", &_streakContainer);
    int _totalQuestions = 0, _progress = 0;
};

class RushQuestionHeaderView final : public Component {
public:
    void Show(const Trivia::QuestionQuery& query);
    void SetLowTimerAnimator(bool isActive) { _timerAnimator->SetBool("lowOnTime", isActive); }
    void SetCoinsLabel(std::int64_t coins) { _coinsLabel->SetValue(std::to_string(coins)); }
    void SetTimer(int seconds) { _timeValueLabel->SetValue(std::to_string(seconds)); }
    const Ref<RushQuestionStreakView>& Streak() const { return _streakView; }

private:
    Ref<Animator> _timerAnimator = Field("timerAnimator", &_timerAnimator);
    Ref<Animator> _headerAnimator = Field("headerAnimator", &_headerAnimator);  // a trigger for each category, by its name
    Ref<Text> _timeValueLabel = Field("timeValueLabel", &_timeValueLabel);
    Ref<Text> _titleLabel = Field("titleLabel", &_titleLabel);
    Ref<Text> _coinsLabel = Field("coinsLabel", &_coinsLabel);
    Ref<RushQuestionStreakView> _streakView = Field("streakView", &_streakView);
};

class RushQuestionViewHud final : public Component {
public:
    void ShowHeader(const Trivia::QuestionQuery& query);
    const Ref<RushQuestionHeaderView>& Header() const { return _headerView; }
    void EnablePowerUpButtons() { SetRightAnswerPowerUpAsInteractable(true); }
    void DisablePowerUpButtons() { SetRightAnswerPowerUpAsInteractable(false); }
    void SetRightAnswerPowerUpAsInteractable(bool on) { _magicAnswerButton->SetInteractable(on); }
    void ShowPowerUpsContainer(bool shown) { _powerUpsContainer->SetActive(shown); }

private:
    Ref<SceneObject> _powerUpsContainer = Field("powerUpsContainer", &_powerUpsContainer);
    Ref<Button> _magicAnswerButton = Field("magicAnswerButton", &_magicAnswerButton);
    Ref<RushQuestionHeaderView> _headerView = Field("headerView", &_headerView);
};

}  // namespace Vandrel::Modes::RescueRush
