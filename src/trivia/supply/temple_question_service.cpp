#include "supply/temple_question_service.h"

namespace Vandrel::Trivia {
namespace {

const TimeSpan patienceWithServer = TimeSpan::FromMilliseconds(500);

// Pictures are large and few, and a row shows one at most.
struct Amounts {
    int loaded, low;  // at a time; and when there are no more than that
};
constexpr Amounts texts{8, 4}, pictures{1, 0};
const Amounts& AmountsOf(bool ofPictures) { return ofPictures ? pictures : texts; }

}  // namespace

void TempleQuestionService::MarkAnswered(const QuestionPtr& question, QuestionCategory, QuestionDifficulty, bool correct) {
    _questionGateway->AnswerQuestion(question->Id(), correct).Subscribe(_life);
}

Observable<QuestionPtr> TempleQuestionService::GetQuestionFor(QuestionCategory category, QuestionDifficulty) {
    return Observable<QuestionPtr>::Defer([this, category] {
               const bool picture = _type.IsImage();
               _type.Flip();
               return Ask(category, picture, !picture);
           })
        .BoundTo(_life);
}

Observable<QuestionPtr> TempleQuestionService::GetNormalQuestionFor(QuestionCategory category, QuestionDifficulty) {
    return Observable<QuestionPtr>::Defer([this, category] { return Ask(category, false, false); }).BoundTo(_life);
}

// Where the stock is empty, too, the server may take its time.
Observable<QuestionPtr> TempleQuestionService::Ask(QuestionCategory category, bool picture, bool pictureFromStock) {
    const CategoryRequestDTO request = RequestFor(category, 1, picture);
    const auto stocked = Observable<QuestionPtr>::Defer([this, category, pictureFromStock] { return GetTriviaFor(category, pictureFromStock); });
    return (picture ? _questionGateway->GetImageTrivias(request) : _questionGateway->GetNormalTrivias(request))
        .SelectMany([](const std::vector<QuestionPtr>& questions) {
            const bool isThere = !questions.empty() && !questions.front()->IsInvalid();
            return isThere ? Observable<QuestionPtr>::Return(questions.front()) : Observable<QuestionPtr>::Empty();
        })
        .SwitchIfEmpty(stocked)
        .Merge(Timer(patienceWithServer).ContinueWith(stocked))
        .Take(1);
}

Observable<QuestionPtr> TempleQuestionService::GetTriviaFor(QuestionCategory category, bool picture) {
    for (const bool ofPictures : {true, false}) {
        if (ofPictures && !picture) continue;
        const QuestionPtr question = _stock.Of(ofPictures).GetQuestion(category);
        if (IsLow(category, ofPictures)) Fill(category, ofPictures);
        if (question) return Observable<QuestionPtr>::Return(question);
    }
    return Observable<QuestionPtr>::Empty();
}

bool TempleQuestionService::IsLow(QuestionCategory category, bool pictures) const {
    return _stock.Of(pictures).GetCount(category) <= AmountsOf(pictures).low;
}

bool TempleQuestionService::HasQuestionFor(QuestionCategory category) const { return !IsLow(category, false) && !IsLow(category, true); }

void TempleQuestionService::LoadQuestionFor(QuestionCategory category, QuestionDifficulty) {
    for (const bool pictures : {false, true})
        if (IsLow(category, pictures)) Fill(category, pictures);
}

void TempleQuestionService::Fill(QuestionCategory category, bool pictures) {
    _stock.Load(RequestFor(category, AmountsOf(pictures).loaded, pictures), pictures).OrLog().Subscribe(_life);
}

CategoryRequestDTO TempleQuestionService::RequestFor(QuestionCategory category, int amount, bool pictures) const {
    return {{category, amount}, false, Nothing, _stock.Of(pictures).GetIds(category)};
}

}  // namespace Vandrel::Trivia
