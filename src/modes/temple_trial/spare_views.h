#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "foundation/event.h"
#include "streams/subject.h"
#include "temple_trial/popups.h"

// Small parts that templates may use in the temple; nothing in a game leads to them yet.
namespace Vandrel::Modes::TempleTrial {

// Asks how a question was, for a few seconds.
class QuestionRateView final : public Component {
public:
    void Initialize(std::shared_ptr<INotifyEvent> notifyEvent, int seconds);  // anew before each Show
    Observable<Unit> Show();                                                  // one item when it is over

private:
    void InitializeTimer();
    void OnReportQuestion();
    void FinishRate();

    Ref<Text> _timerLabel = Field("timer", &_timerLabel);
    Ref<Button> _funButton = Field("fun", &_funButton);
    Ref<Button> _boringButton = Field("boring", &_boringButton);
    Ref<Button> _continueButton = Field("continue", &_continueButton);
    Ref<Button> _reportQuestionButton = Field("report", &_reportQuestionButton);
    Ref<SceneObject> _reportMessage = Field("thanks", &_reportMessage);
    std::shared_ptr<INotifyEvent> _notifyEvent;
    int _secondsLeft = 0;
    Subject<Unit> _onRateFinish;
    Disposer _buttons, _timer;
};

// One page of advice, until it is closed.
class TutorialInGameView final : public ConfirmationPopup {
public:
    Observable<Unit> Show() { return ConfirmationPopup::Show().AsUnit(); }
};

// An answer to choose, which turns green or red.
class AnswerButtonView final : public Component {
public:
    void Init(int buttonIndex, const std::string& text, std::function<void(int)> onAnswerButtonClick);
    void ShowFeedback(bool isCorrect) { _background->SetTint(isCorrect ? Colour{0, 255, 0} : Colour{255, 0, 0}); }
    void SetCanBeClicked(bool on) { _button->SetInteractable(on); }

private:
    Ref<Text> _answerText = Field("text", &_answerText);
    Ref<Button> _button = Field("button", &_button);
    Ref<Image> _background = Field("background", &_background);
    Disposer _clicks;
};

// Whole seconds, which call for attention while time is short.
class TimerView final : public Component {
public:
    void UpdateTime(int seconds) { _timerLabel->SetValue(std::to_string(seconds)); }
    void StartLowOnTime() { _animator->SetBool("lowOnTime", true); }
    void StopLowOnTime() { _animator->SetBool("lowOnTime", false); }

private:
    Ref<Text> _timerLabel = Field("label", &_timerLabel);
    Ref<Animator> _animator = Field("animator", &_animator);
};

}  // namespace Vandrel::Modes::TempleTrial
