#pragma once

#include "supply/question_service.h"

namespace Vandrel::Trivia {

// For the temple, where a lost connection would lose the door: each question comes fresh from the server, or, where that
// takes too long, from a stock of each category that is filled while there is a connection.
class TempleQuestionService final : public IQuestionService {
public:
    TempleQuestionService(std::shared_ptr<IQuestionGateway> questionGateway, std::shared_ptr<IImageService> imageService,
                          std::shared_ptr<INotifyEvent> notifyEvent)
        : _questionGateway(questionGateway), _stock(std::move(questionGateway), std::move(imageService), std::move(notifyEvent)) {}

    void MarkAnswered(const QuestionPtr& question, QuestionCategory category, QuestionDifficulty difficulty, bool correct) override;
    // With a picture every second time.
    Observable<QuestionPtr> GetQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) override;
    Observable<QuestionPtr> GetNormalQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) override;
    bool HasQuestionFor(QuestionCategory category) const override;  // for some time
    void LoadQuestionFor(QuestionCategory category, QuestionDifficulty difficulty) override;
    void CleanQuestionRepositories() override { _stock.Clean(); }

private:
    Observable<QuestionPtr> Ask(QuestionCategory category, bool picture, bool pictureFromStock);
    Observable<QuestionPtr> GetTriviaFor(QuestionCategory category, bool picture);  // from the stock; none: it's empty
    bool IsLow(QuestionCategory category, bool pictures) const;
    void Fill(QuestionCategory category, bool pictures);
    CategoryRequestDTO RequestFor(QuestionCategory category, int amount, bool pictures) const;

    std::shared_ptr<IQuestionGateway> _questionGateway;
    QuestionStock _stock;
    QuestionTypeFlipper _type;
    Lifetime _life;
};

}  // namespace Vandrel::Trivia
