#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "foundation/event.h"
#include "streams/subject.h"
#include "temple_trial/popups.h"
#include "ui/spare/key_animations.h"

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

class TutorialInGamePresenter {
public:
    explicit TutorialInGamePresenter(Ref<TutorialInGameView> view) : _view(std::move(view)) {}
    void OnClick() { _view->Confirm(); }

private:
    Ref<TutorialInGameView> _view;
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

// A word to spell on the game's own keyboard, a letter a box; keys reach it while it is selected.
class SelectableKeyboardInputDisplayPerLetter final : public Component {
public:
    void Init(int maxLetters);  // for a new word; as many letters as there are boxes at most
    void SetSlotLength(int maxLetters);
    int MaxLength() const { return _maxLength; }
    std::string Text() const;
    void SetText(const std::string& text);
    void Clear() { SetText(""); }
    void SetPlaceHolder(int index, const std::string& text);
    bool Selected() const { return _selected; }
    void Select();
    void Deselect();
    Observable<Ref<SelectableKeyboardInputDisplayPerLetter>> WhenSelectedChanged() const { return _selectedChanged.AsObservable(); }
    Observable<Ref<SelectableKeyboardInputDisplayPerLetter>> WhenTextChanged() const { return _textChanged.AsObservable(); }

private:
    void OnDestroyed() override {
        _typing.Clear();
        _blinking.Clear();
    }
    void RepositionCaret(std::size_t slot);
    void AnimateCaret();

    Ref<Keyboards::EmbeddedInGameKeyboard> _keyboard = Field("keyboard", &_keyboard);
    std::vector<Ref<Keyboards::DisplaySlot>> _displaySlots = Field("slots", &_displaySlots);
    Ref<SceneObject> _caret = Field("caret", &_caret);
    int _maxLength = 0;
    bool _selected = false;
    Subject<Ref<SelectableKeyboardInputDisplayPerLetter>> _selectedChanged, _textChanged;
    Disposer _typing, _blinking;
};

// The verdict on an answer, in a line.
class TextFeedbackView final : public Component {
public:
    void SetForCorrectAnswer() { Show("CORRECTO", _correctAnswerColor); }
    void SetForIncorrectAnswer() { Show("INCORRECTO", _incorrectAnswerColor); }
    void SetForTimeOut() { Show("¡SE ACABÓ EL TIEMPO!", _timeOutColor); }
    void Disable() { Object()->SetActive(false); }

private:
    void Show(const std::string& text, Colour colour);
    Ref<Text> _feedbackText = Field("text", &_feedbackText);
    Colour _correctAnswerColor = Field("correct", &_correctAnswerColor);
    Colour _incorrectAnswerColor = Field("incorrect", &_incorrectAnswerColor);
    Colour _timeOutColor = Field("timeOut", &_timeOutColor);
};

// Shows how these work together: a riddle whose answer is spelled.
class SecretWordDemo final : public Component {
private:
    void OnStarted() override;
    std::string _word = Field("word", &_word);
    std::string _language = Field("language", &_language, "en");
    Ref<Keyboards::EmbeddedInGameKeyboard> _keyboard = Field("keyboard", &_keyboard);
    Ref<SelectableKeyboardInputDisplayPerLetter> _answer = Field("answer", &_answer);
    Ref<TextFeedbackView> _feedback = Field("feedback", &_feedback);
    Ref<Button> _check = Field("check", &_check);
    Ref<Animator> _boxes = Field("boxes", &_boxes);
    std::string _hints = Field("hints", &_hints, "");  // letters
    std::string _ruledOut = Field("ruledOut", &_ruledOut, "");
    Ref<Keyboards::EmbeddedInGameKeyAnimationBool> _hint = Field("hint", &_hint);
    Ref<Keyboards::EmbeddedInGameKeyAnimationBool> _ruleOut = Field("ruleOut", &_ruleOut);
};

}  // namespace Vandrel::Modes::TempleTrial
