#include "package/report_view.h"

#include "board/game_events.h"
#include "engine/input.h"
#include "engine/object.h"
#include "streams/time.h"

namespace Vandrel::Trivia {
namespace {
const TimeSpan ThanksForReport = TimeSpan::FromSeconds(1.2);
}

Observable<Unit> QuestionReportView::OfferUntilPlayed(const QuestionPtr& question, const Ref<Animator>& animator, const std::string& state) {
    return Observable<Unit>::Defer([this, question, animator, state] {
               _isReported = false;
               _reportButton->Object()->SetActive(true);
               _reportMessage->SetActive(false);
               _pressed.Clear();
               _reportButton->Clicked().Subscribe(_pressed, [this, question] { Report(question); });
               const auto elsewhere = Input::Presses()
                                          .Where([this](Vec2 at) { return Input::TakerAt(at) != _reportButton->Object(); })
                                          .ObserveOnMainThread()
                                          .TakeOne()
                                          .AsUnit();
               return Race(animator->WaitPlayed(state), elsewhere).SelectMany([this] {
                   return _isReported ? Timer(ThanksForReport) : Observable<Unit>::Return(Unit());
               });
           })
        .Finally([this] { _pressed.Clear(); })
        .BoundTo(*this);
}

void QuestionReportView::Report(const QuestionPtr& question) {
    _pressed.Clear();
    _isReported = true;
    _notifyEvent->Execute(Board::GameEventProvider::RateAnswer("reported", question->Id()));
    _reportButton->Object()->SetActive(false);
    _reportMessage->SetActive(true);
}

}  // namespace Vandrel::Trivia
