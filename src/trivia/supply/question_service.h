#pragma once

#include "supply/question_stock.h"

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

// Questions by category, a few of each always at hand, with and without pictures in turn.
class QuestionService final : public IQuestionService {
public:
    QuestionService(std::shared_ptr<IQuestionGateway> questionGateway, std::shared_ptr<IImageService> imageService,
                    std::shared_ptr<QuestionTypeFlipper> triviaTypeFlipper, std::shared_ptr<INotifyEvent> notifyEvent)
        : _questionGateway(questionGateway), _triviaTypeFlipper(std::move(triviaTypeFlipper)),
          _stock(std::move(questionGateway), std::move(imageService), std::move(notifyEvent)) {}

    void MarkAnswered(const QuestionPtr& question, QuestionCategory category, QuestionDifficulty difficulty, bool correct) override;
    Observable<QuestionPtr> GetQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) override;
    bool HasQuestionFor(QuestionCategory category) const override {
        return _stock.Of(false).HasQuestionFor(category) || _stock.Of(true).HasQuestionFor(category);
    }
    void LoadQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) override;
    Observable<QuestionPtr> GetNormalQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) override;
    void CleanQuestionRepositories() override { _stock.Clean(); }

private:
    QuestionPtr TakeFromRepositories(QuestionCategory category);
    Observable<QuestionPtr> Serve(QuestionCategory category, QuestionDifficulty difficulty, std::function<Observable<QuestionPtr>()> whenThereIsNone);
    Observable<Unit> Load(QuestionCategory category, QuestionDifficulty difficulty, int amount, bool isImage);

    std::shared_ptr<IQuestionGateway> _questionGateway;
    std::shared_ptr<QuestionTypeFlipper> _triviaTypeFlipper;  // shared by all services
    QuestionStock _stock;
    Lifetime _life;
};

}  // namespace Vandrel::Trivia
