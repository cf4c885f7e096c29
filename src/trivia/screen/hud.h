#pragma once

#include "board/config.h"
#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "engine/variants.h"
#include "trivia/power_up_button.h"
#include "trivia/topics.h"

namespace Vandrel::Trivia {

// The level's questions as a row of paws: those answered, the one in play, those to come.
class QuestionStreakView final : public Component {
public:
    void Initialize(int numberOfQuestionsPerTile);
    void UpdateStreak();  // on to the next question
    void ShowCurrent();
    void ShowIncorrectFeedback();
    Observable<Unit> ShowRowStreak();
    int Progress() const { return _progress; }  // the question in play, from 1

private:
    void Show();
    std::vector<Ref<Variants>> _paws = Field("paws", &_paws);
    Ref<ClipPlayer> _clips = Field("clips", &_clips);
    int _totalQuestions = 0, _progress = 0;
    const char* _current = "Now";
};

class QuestionHeaderView final : public Component {
public:
    void Init(std::shared_ptr<ITopicsConfigurationStrategy> strategy) { _topicsConfigurationStrategy = std::move(strategy); }
    void Show(const struct QuestionQuery& query);
    void SetLowTimerAnimation(bool isActive);
    void SetCoinsLabel(std::int64_t coins);
    void SetTimer(int seconds, int of);

private:
    Ref<Animator> _timerAnimator = Field("timerAnimator", &_timerAnimator);
    Ref<Text> _timeValueLabel = Field("timeValueLabel", &_timeValueLabel);
    Ref<Image> _hand = Field("hand", &_hand);
    Ref<Text> _titleLabel = Field("titleLabel", &_titleLabel);
    Ref<Image> _topicsIcon = Field("topicsIcon", &_topicsIcon);
    Ref<Text> _coinsLabel = Field("coinsLabel", &_coinsLabel);
    std::shared_ptr<ITopicsConfigurationStrategy> _topicsConfigurationStrategy;
};

// What surrounds a question: header, streak and power-ups.
class QuestionViewHud final : public Component {
public:
    void Init(std::shared_ptr<Board::IGameConfig> config, std::shared_ptr<ITopicsConfigurationStrategy> strategy, std::function<void()> onBombUsed,
              std::function<void()> onMagicAnswerUsed);
    const Ref<QuestionHeaderView>& Header() const { return _header; }
    const Ref<QuestionStreakView>& Streak() const { return _streak; }
    void SetTimer(int seconds);
    // For a while; a power-up that was used on this question looks so, too.
    void EnablePowerUpButtons() { _powerUps->SetAdmitsInput(true); }
    void DisablePowerUpButtons() { _powerUps->SetAdmitsInput(false); }
    void RenewPowerUps();  // for the next question
    void SetBombPowerUpAsInteractable(bool on) { _bombPowerUpButton->SetInteractable(on); }
    void SetRightAnswerPowerUpAsInteractable(bool on) { _magicAnswerButton->SetInteractable(on); }
    void ShowPowerUpsContainer(bool shown) { _powerUps->Object()->SetActive(shown); }
    void UpdateBombsPowerUpLabel(int amount) { Label(_bombPowerUp, Economy::PowerUpId::Bomb, amount); }
    void UpdateMagicAnswerPowerUpLabel(int amount) { Label(_magicAnswerPowerUp, Economy::PowerUpId::MagicAnswer, amount); }

private:
    void Label(const Ref<PowerUpButtonView>& button, Economy::PowerUpId powerUp, int amount);

    Ref<CanvasGroup> _powerUps = Field("powerUpsContainer", &_powerUps);
    Ref<Button> _bombPowerUpButton = Field("bombPowerUpButton", &_bombPowerUpButton);
    Ref<Button> _magicAnswerButton = Field("magicAnswerButton", &_magicAnswerButton);
    Ref<PowerUpButtonView> _bombPowerUp = Field("bombPowerUp", &_bombPowerUp);
    Ref<PowerUpButtonView> _magicAnswerPowerUp = Field("magicAnswerPowerUp", &_magicAnswerPowerUp);
    Ref<QuestionHeaderView> _header = Field("header", &_header);
    Ref<QuestionStreakView> _streak = Field("streak", &_streak);
    std::shared_ptr<Board::IGameConfig> _config;
    Disposer _disposable;
};

}  // namespace Vandrel::Trivia
