#include "spare/temple_widgets.h"

#include "foundation/text.h"
#include "modes/temple_trial.h"
#include "streams/scheduler.h"

namespace Vandrel::Modes::TempleTrial {

namespace {
const TimeSpan thanksForReport = TimeSpan::FromSeconds(2);
const TimeSpan caretBlink = TimeSpan::FromSeconds(1);
}  // namespace

void QuestionRateView::Initialize(std::shared_ptr<INotifyEvent> notifyEvent, int seconds) {
    _notifyEvent = std::move(notifyEvent);
    _secondsLeft = std::max(1, seconds);
    _timerLabel->SetValue(std::to_string(_secondsLeft));
    _reportQuestionButton->SetInteractable(true);
    _reportMessage->SetActive(false);
    _buttons.Clear();
    for (const Ref<Button>& button : {_funButton, _boringButton, _continueButton}) button->Clicked().Subscribe(_buttons, [this] { FinishRate(); });
    _reportQuestionButton->Clicked().Subscribe(_buttons, [this] { OnReportQuestion(); });
}

Observable<Unit> QuestionRateView::Show() {
    return Observable<Unit>::Defer([this] {
               _onRateFinish = Subject<Unit>();
               Object()->SetActive(true);
               _notifyEvent->Execute(std::make_shared<TempleTrialQuestionRateViewOpenedEvent>());
               InitializeTimer();
               return _onRateFinish.AsObservable().Do([this] { Object()->SetActive(false); });
           })
        .BoundTo(*this);
}

void QuestionRateView::InitializeTimer() {
    const TimeSpan second = TimeSpan::FromSeconds(1);
    Timer(second, second).Subscribe(_timer, [this] {
        if (--_secondsLeft == 0) return FinishRate();
        _timerLabel->SetValue(std::to_string(_secondsLeft));
    });
}

void QuestionRateView::OnReportQuestion() {
    _buttons.Clear();
    _timer.Clear();
    _reportQuestionButton->SetInteractable(false);
    _reportMessage->SetActive(true);
    Timer(thanksForReport).Subscribe(_timer, [this] { FinishRate(); });
}

void QuestionRateView::FinishRate() {
    _buttons.Clear();
    _timer.Clear();
    const Subject<Unit> finished = _onRateFinish;  // who hears it may let go of this view
    const std::shared_ptr<INotifyEvent> notifyEvent = _notifyEvent;
    finished.OnNext();
    finished.OnCompleted();
    notifyEvent->Execute(std::make_shared<TempleTrialQuestionRateViewClosedEvent>());
}

void AnswerButtonView::Init(int buttonIndex, const std::string& text, std::function<void(int)> onAnswerButtonClick) {
    _background->SetTint(Colour());
    _answerText->SetValue(text);
    _clicks.Clear();
    _button->Clicked().Subscribe(_clicks, [buttonIndex, onAnswerButtonClick = std::move(onAnswerButtonClick)] { onAnswerButtonClick(buttonIndex); });
}

void SelectableKeyboardInputDisplayPerLetter::Init(int maxLetters) {
    SetSlotLength(maxLetters);
    for (int i = 0; i < maxLetters; ++i) SetPlaceHolder(i, "");
    RepositionCaret(0);
    _caret->SetActive(false);
}

void SelectableKeyboardInputDisplayPerLetter::SetSlotLength(int maxLetters) {
    if (maxLetters < 0 || std::size_t(maxLetters) > _displaySlots.size()) throw std::invalid_argument("more letters than boxes");
    _maxLength = maxLetters;
    for (int i = 0; i < int(_displaySlots.size()); ++i) _displaySlots[std::size_t(i)]->Object()->SetActive(i < maxLetters);
}

std::string SelectableKeyboardInputDisplayPerLetter::Text() const {
    std::string text;
    for (const Ref<Keyboards::DisplaySlot>& slot : _displaySlots) text += slot->Letter();
    return text;
}

void SelectableKeyboardInputDisplayPerLetter::SetText(const std::string& text) {
    const std::u32string letters = ToLetters(Keyboards::InCapitals(text));
    for (std::size_t i = 0; i < _displaySlots.size(); ++i) _displaySlots[i]->ShowLetter(i < letters.size() ? FromLetters({&letters[i], 1}) : "");
    RepositionCaret(letters.size());
    _textChanged.OnNext(Ref<SelectableKeyboardInputDisplayPerLetter>(this));
}

void SelectableKeyboardInputDisplayPerLetter::SetPlaceHolder(int index, const std::string& text) {
    _displaySlots.at(std::size_t(index))->SetPlaceHolder(text);
}

void SelectableKeyboardInputDisplayPerLetter::Select() {
    if (_selected) return;
    _selected = true;
    const auto type = [this](const Keyboards::KeyboardInputEvent& event) {
        SetText(Keyboards::TextAfter(event, Text(), std::size_t(_maxLength), true));
    };
    _keyboard->OnPressed().Subscribe(_typing, type);
    _keyboard->OnHold().Subscribe(_typing, type);
    _caret->SetActive(false);
    AnimateCaret();
    _selectedChanged.OnNext(Ref<SelectableKeyboardInputDisplayPerLetter>(this));
}

void SelectableKeyboardInputDisplayPerLetter::Deselect() {
    if (!_selected) return;
    _selected = false;
    _typing.Clear();
    _blinking.Clear();
    _caret->SetActive(false);
    _selectedChanged.OnNext(Ref<SelectableKeyboardInputDisplayPerLetter>(this));
}

// Into the next free box; a full word has none, and its caret comes back with the first letter that is taken away.
void SelectableKeyboardInputDisplayPerLetter::RepositionCaret(std::size_t slot) {
    const bool room = slot < std::size_t(_maxLength);
    _caret->SetActive(room && _selected);
    _blinking.Clear();
    if (!room) return;
    _caret->SetParent(_displaySlots[slot]->Object(), Keep::LocalPlace);
    _caret->SetLocalPosition({});
    if (_selected) AnimateCaret();
}

void SelectableKeyboardInputDisplayPerLetter::AnimateCaret() {
    _blinking.Clear();
    if (ToLetters(Text()).size() < std::size_t(_maxLength))
        Timer(caretBlink, caretBlink).Subscribe(_blinking, [this] { _caret->SetActive(!_caret->ActiveSelf()); });
}

void TextFeedbackView::Show(const std::string& text, Colour colour) {
    _feedbackText->SetValue(text);
    _feedbackText->SetTextColour(colour);
    Object()->SetActive(true);
}

void SecretWordDemo::OnStarted() {
    _keyboard->Init(_language);
    for (const char32_t letter : ToLetters(_hints)) _hint->Set(int(letter), true).OrLog().Subscribe(*this);
    for (const char32_t letter : ToLetters(_ruledOut)) _ruleOut->Set(int(letter), true).OrLog().Subscribe(*this);
    _answer->Init(int(ToLetters(_word).size()));
    _answer->Select();
    _answer->WhenTextChanged().Subscribe(*this, [this] { _feedback->Disable(); });
    _check->Clicked().Subscribe(*this, [this] {
        if (_answer->Text() == _word) return _feedback->SetForCorrectAnswer();
        _feedback->SetForIncorrectAnswer();
        _boxes->SetTrigger("incorrect");
    });
}

}  // namespace Vandrel::Modes::TempleTrial
