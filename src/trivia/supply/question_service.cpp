#include "supply/question_service.h"

namespace Vandrel::Trivia {
namespace {

constexpr int Attempts = 2;  // of loading a list with pictures

CategoryRequestDTO RequestFor(QuestionCategory category, QuestionDifficulty difficulty, int amount) {
    return {{category, amount}, false, Serialize(difficulty)};
}

}  // namespace

Observable<std::vector<QuestionPtr>> WithPictures(const std::vector<QuestionPtr>& questions, const std::shared_ptr<IImageService>& imageService,
                                                  const std::shared_ptr<INotifyEvent>& notifyEvent) {
    const auto error = std::make_shared<std::exception_ptr>();
    std::vector<Observable<QuestionPtr>> loads;
    for (const QuestionPtr& question : questions) {
        const bool plain = question->IsInvalid() || !question->IsPictureQuestion();
        loads.push_back(plain ? Observable<QuestionPtr>::Return(question)
                              : imageService->LoadImage(question->ImageUrl().ValueOr(""))
                                    .Select([question](const Sprite&) { return question; })
                                    .Catch([error](const std::exception&) {
                                        *error = std::current_exception();
                                        return Observable<QuestionPtr>::Empty();
                                    })
                                    .DefaultIfEmpty(nullptr));
    }
    return WhenAll(loads).Select([error, notifyEvent](std::vector<QuestionPtr> usable) {
        std::erase(usable, nullptr);
        if (*error && usable.empty()) std::rethrow_exception(*error);
        if (*error) TrackQuestionsError(*notifyEvent, *error);
        return usable;
    });
}

QuestionPtr QuestionService::TakeFromRepositories(QuestionCategory category) {
    const bool isImage = _triviaTypeFlipper->IsImage();
    if (const QuestionPtr preferred = (isImage ? _pictures : _texts).GetQuestion(category)) return preferred;
    _triviaTypeFlipper->Flip();
    return (isImage ? _texts : _pictures).GetQuestion(category);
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
        if (!(isImage ? _pictures : _texts).HasQuestionFor(category)) Load(category, difficulty, 1, isImage).Subscribe(_life);
    });
}

Observable<QuestionPtr> QuestionService::GetQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) {
    return Serve(category, difficulty,
                 [this, category, difficulty] {
                     const bool isImage = _triviaTypeFlipper->IsImage();
                     return WhenAllEnded(Load(category, difficulty, 2, isImage), Load(category, difficulty, 1, !isImage))
                         .ContinueWith([this, category, difficulty] {
                             return Serve(category, difficulty, [category] {
                                 return Observable<QuestionPtr>::Throw(
                                     NoQuestionsException(std::string("No questions for category: ") + NameOf(category)));
                             });
                         });
                 })
        .BoundTo(_life);
}

Observable<Unit> QuestionService::Load(QuestionCategory category, QuestionDifficulty difficulty, int amount, bool isImage) {
    const CategoryRequestDTO request = RequestFor(category, difficulty, amount);
    const auto track = [notify = _notifyEvent](const std::exception_ptr& error) { TrackQuestionsError(*notify, error); };
    const auto keep = [this, category, isImage, cleanings = _cleanings](const std::vector<QuestionPtr>& questions) {
        if (cleanings != _cleanings) return;  // asked for in another language
        for (const QuestionPtr& question : questions) (isImage ? _pictures : _texts).Add(category, question);
    };
    if (!isImage) return _questionGateway->GetNormalTrivias(request).Do(keep).DoOnError(track).AsUnit().BoundTo(_life);
    return _questionGateway->GetImageTrivias(request)
        .SelectMany([images = _imageService, notify = _notifyEvent](const std::vector<QuestionPtr>& questions) {
            return WithPictures(questions, images, notify);
        })
        .Do(keep)
        .DoOnError(track)
        .AsUnit()
        .Retry(Attempts)
        .Catch(Observable<Unit>::Empty())
        .BoundTo(_life);
}

void QuestionService::MarkAnswered(const QuestionPtr& question, QuestionCategory category, QuestionDifficulty difficulty, bool correct) {
    _questionGateway->AnswerQuestion(question->Id(), correct).ContinueWith(Load(category, difficulty, 1, question->HasImage())).Subscribe(_life);
}

void QuestionService::LoadQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) {
    _texts.Clean(category);
    _pictures.Clean(category);
    const bool isImage = _triviaTypeFlipper->IsImage();
    Load(category, difficulty, isImage ? 2 : 1, true).Subscribe(_life);
    Load(category, difficulty, isImage ? 1 : 2, false).Subscribe(_life);
}

Observable<QuestionPtr> QuestionService::GetNormalQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) {
    if (const QuestionPtr question = _texts.GetQuestion(category)) return Observable<QuestionPtr>::Return(question);
    return _questionGateway->GetNormalTrivias(RequestFor(category, difficulty, 1)).SelectMany([](const std::vector<QuestionPtr>& questions) {
        return questions.empty() ? Observable<QuestionPtr>::Empty() : Observable<QuestionPtr>::Return(questions.front());
    });
}

void QuestionService::CleanQuestionRepositories() {
    ++_cleanings;
    _texts.Clean();
    _pictures.Clean();
}

}  // namespace Vandrel::Trivia
