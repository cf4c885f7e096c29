#include "screen/rate_view.h"

#include "board/game_events.h"
#include "engine/object.h"
#include "screen/countdown.h"
#include "store/mini_shop.h"

namespace Vandrel::Trivia {

using Board::GameEventProvider;

namespace {
const TimeSpan ThanksForReport = TimeSpan::FromSeconds(2);
}

void QuestionRateView::Initialize(std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<Board::IGameConfig> gameConfig, IQuestionPtr question,
                                  bool hasAskedForMiniShop) {
    _notifyEvent = std::move(notifyEvent);
    _gameConfig = std::move(gameConfig);
    _question = std::move(question);
    _hasAskedForMiniShop = hasAskedForMiniShop;
    StartReportQuestionButton(true);
    _timerLabel->SetValue(std::to_string(_gameConfig->GetRateQuestionTimeInSeconds()));

    _buttons.Clear();
    const auto rate = [this](const Ref<Button>& button, const char* type) {
        button->Clicked().Subscribe(_buttons, [this, type] {
            TrackRateResult(type);
            FinishRate();
        });
    };
    rate(_funButton, "funny");
    rate(_boringButton, "bored");
    rate(_continueButton, "unrated");
    _reportQuestionButton->Clicked().Subscribe(_buttons, [this] { OnReportQuestion(); });
}

void QuestionRateView::StartReportQuestionButton(bool enabled) {
    _reportQuestionButton->SetInteractable(enabled);
    _reportMessage->SetActive(!enabled);
}

Observable<Unit> QuestionRateView::Show() {
    return Observable<Unit>::Defer([this] {
               _onRateFinish = Subject<Unit>();
               const bool opensShop = _hasAskedForMiniShop && _gameConfig->IsUsingMiniShop();
               Object()->SetActive(true);
               _timerLabel->Object()->SetActive(!opensShop);
               if (opensShop) {
                   _notifyEvent->Execute(std::make_shared<const Store::ShowMiniShopEvent>("classic_question_rate"));
               } else {
                   _notifyEvent->Execute(std::make_shared<const Board::QuestionRateViewOpenedEvent>());
                   InitializeTimer();
               }
               return _onRateFinish.AsObservable().Do([this] { Object()->SetActive(false); });
           })
        .BoundTo(*this);
}

void QuestionRateView::InitializeTimer() {
    const int seconds = std::max(1, _gameConfig->GetRateQuestionTimeInSeconds());
    Countdown(TimeSpan::FromSeconds(seconds))
        .Subscribe(
            _timer, [this](TimeSpan left) { _timerLabel->SetValue(std::to_string(int(std::ceil(left.TotalSeconds())))); }, {},
            [this] {
                TrackRateResult("unrated");
                FinishRate();
            });
}

void QuestionRateView::TrackRateResult(const char* type) { _notifyEvent->Execute(GameEventProvider::RateAnswer(type, _question->Id())); }

void QuestionRateView::OnReportQuestion() {
    TrackRateResult("reported");
    _timer.Clear();
    StartReportQuestionButton(false);
    _buttons.Clear();
    Timer(ThanksForReport).Subscribe(_timer, [this] { FinishRate(); });
}

void QuestionRateView::FinishRate() {
    _buttons.Clear();
    _timer.Clear();
    const Subject<Unit> finished = _onRateFinish;
    _notifyEvent->Execute(std::make_shared<const Board::QuestionRateViewClosedEvent>());
    finished.OnNext();
    finished.OnCompleted();
}

}  // namespace Vandrel::Trivia
