#include "package/question_presenter.h"

namespace Vandrel::Trivia {

void QlvQuestionPresenter::EnableOptions() {
    if (_tile.IsForOnboarding) _tileView->DisableWrongAnswers(GetCorrectAnswerIndex());
    else QuestionPresenter::EnableOptions();
}

void QlvQuestionPresenter::AddPlace(Board::GameEventProvider::SentAnswer& answer) const {
    answer.TileId = _tile.Id;
    answer.IsStar = _tile.IsStar;
    answer.RetriesLeft = 0;  // a tile asks once
}

Observable<Unit> QlvQuestionPresenter::ShowQuestionRateView(const QuestionPtr& question, bool) {
    return Parts().Config->IsSkipRateQuestionEnabled() ? _tileView->SkipQuestionRateView(question) : _tileView->ShowQuestionRate(question);
}

}  // namespace Vandrel::Trivia
