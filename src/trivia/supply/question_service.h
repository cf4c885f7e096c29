#pragma once

#include "foundation/event.h"
#include "supply/question_gateway.h"
#include "supply/question_repository.h"
#include "trivia/question_service.h"

namespace Vandrel::Trivia {

class IQuestionService {
public:
    virtual ~IQuestionService() = default;
    virtual void MarkAnswered(const QuestionPtr& question, QuestionCategory category, QuestionDifficulty difficulty, bool correct) = 0;
    virtual Observable<QuestionPtr> GetQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) = 0;
    virtual bool HasQuestionFor(QuestionCategory category) const = 0;                            // without a request
    virtual void LoadQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) = 0;  // throws away what it has of it
    virtual Observable<QuestionPtr> GetNormalQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) = 0;
    virtual void CleanQuestionRepositories() = 0;
};

// Loads the pictures of all questions, then gives the list without those whose picture can't be had. It fails only if none
// is left and one of the pictures was broken.
Observable<std::vector<QuestionPtr>> WithPictures(const std::vector<QuestionPtr>& questions, const std::shared_ptr<IImageService>& imageService,
                                                  const std::shared_ptr<INotifyEvent>& notifyEvent);

// Questions by category, a few of each always at hand, with and without pictures in turn.
class QuestionService final : public IQuestionService {
public:
    QuestionService(std::shared_ptr<IQuestionGateway> questionGateway, std::shared_ptr<IImageService> imageService,
                    std::shared_ptr<QuestionTypeFlipper> triviaTypeFlipper, std::shared_ptr<INotifyEvent> notifyEvent)
        : _questionGateway(std::move(questionGateway)), _imageService(std::move(imageService)), _triviaTypeFlipper(std::move(triviaTypeFlipper)),
          _notifyEvent(std::move(notifyEvent)) {}

    void MarkAnswered(const QuestionPtr& question, QuestionCategory category, QuestionDifficulty difficulty, bool correct) override;
    Observable<QuestionPtr> GetQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) override;
    bool HasQuestionFor(QuestionCategory category) const override { return _texts.HasQuestionFor(category) || _pictures.HasQuestionFor(category); }
    void LoadQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) override;
    Observable<QuestionPtr> GetNormalQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) override;
    void CleanQuestionRepositories() override;

private:
    QuestionPtr TakeFromRepositories(QuestionCategory category);
    Observable<QuestionPtr> Serve(QuestionCategory category, QuestionDifficulty difficulty, std::function<Observable<QuestionPtr>()> whenThereIsNone);
    Observable<Unit> Load(QuestionCategory category, QuestionDifficulty difficulty, int amount, bool isImage);

    std::shared_ptr<IQuestionGateway> _questionGateway;
    std::shared_ptr<IImageService> _imageService;
    std::shared_ptr<QuestionTypeFlipper> _triviaTypeFlipper;  // shared by all services
    std::shared_ptr<INotifyEvent> _notifyEvent;
    QuestionMemoryRepository _texts, _pictures;
    int _cleanings = 0;  // of both as a whole
    Lifetime _life;
};

}  // namespace Vandrel::Trivia
