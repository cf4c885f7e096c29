#include "supply/question_service.h"

namespace Vandrel::Trivia {
namespace {

CategoryRequestDTO RequestFor(QuestionCategory category, QuestionDifficulty difficulty, int amount) {
    return {{category, amount}, false, Serialize(difficulty)};
}

}  // namespace

QuestionPtr QuestionService::TakeFromRepositories(QuestionCategory category) {
    if (const QuestionPtr preferred = _stock.Of(_triviaTypeFlipper->IsImage()).GetQuestion(category)) return preferred;
    _triviaTypeFlipper->Flip();
    return _stock.Of(_triviaTypeFlipper->IsImage()).GetQuestion(category);
}

Observable<QuestionPtr> QuestionService::Serve(QuestionCategory category, QuestionDifficulty difficulty,
                                               std::function<Observable<QuestionPtr>()> whenThereIsNone) {
    const QuestionPtr question = TakeFromRepositories(category);
    if (!question) return Observable<QuestionPtr>::Defer(std::move(whenThereIsNone));
    return Observable<QuestionPtr>::Return(question).Do([this, category, difficulty] {
        _triviaTypeFlipper->Flip();
        // Answered questions are replaced by others of their kind, but not all are answered: the next one's turn must not
        // be lost for good.
        const bool isImage = _triviaTypeFlipper->IsImage();
        if (!_stock.Of(isImage).HasQuestionFor(category)) Load(category, difficulty, 1, isImage).Subscribe(_life);
    });
}

Observable<QuestionPtr> QuestionService::GetQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) {
    return Serve(
               category, difficulty,
               [this, category, difficulty] {
                   const bool isImage = _triviaTypeFlipper->IsImage();
                   const auto loading =
                       WhenAllEnded(Load(category, difficulty, 2, isImage), Load(category, difficulty, 1, !isImage)).Replay(1).RefCount();
                   loading.Subscribe(_life);  // what is late is for the next one
                   return Patiently(loading, [this, category] { return HasQuestionFor(category); }).ContinueWith([this, category, difficulty] {
                       return Serve(category, difficulty, [category] {
                           return Observable<QuestionPtr>::Throw(NoQuestionsException(std::string("No questions for category: ") + NameOf(category)));
                       });
                   });
               })
        .BoundTo(_life);
}

Observable<Unit> QuestionService::Load(QuestionCategory category, QuestionDifficulty difficulty, int amount, bool isImage) {
    return _stock.Load(RequestFor(category, difficulty, amount), isImage);
}

void QuestionService::MarkAnswered(const QuestionPtr& question, QuestionCategory category, QuestionDifficulty difficulty, bool correct) {
    _questionGateway->AnswerQuestion(question->Id(), correct).ContinueWith(Load(category, difficulty, 1, question->HasImage())).Subscribe(_life);
}

void QuestionService::LoadQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) {
    const bool isImage = _triviaTypeFlipper->IsImage();
    for (const bool pictures : {true, false}) {
        _stock.Of(pictures).Clean(category);
        Load(category, difficulty, pictures == isImage ? 2 : 1, pictures).Subscribe(_life);
    }
}

Observable<QuestionPtr> QuestionService::GetNormalQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) {
    if (const QuestionPtr question = _stock.Of(false).GetQuestion(category)) return Observable<QuestionPtr>::Return(question);
    return _questionGateway->GetNormalTrivias(RequestFor(category, difficulty, 1)).SelectMany([](const std::vector<QuestionPtr>& questions) {
        return questions.empty() ? Observable<QuestionPtr>::Empty() : Observable<QuestionPtr>::Return(questions.front());
    });
}

}  // namespace Vandrel::Trivia
