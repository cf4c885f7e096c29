#include "temple_trial/spare_views.h"

#include "engine/object.h"
#include "modes/temple_trial.h"

namespace Vandrel::Modes::TempleTrial {

namespace {
const TimeSpan thanksForReport = TimeSpan::FromSeconds(2);
}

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

}  // namespace Vandrel::Modes::TempleTrial
