#pragma once

#include "streams/subject.h"
#include "supply/qlv_question_service.h"
#include "supply/question_service.h"
#include "trivia/topics.h"

namespace Vandrel::Trivia {

// Where each kind of question comes from. Whoever asks waits until there is one: failures go to whoever can offer a retry.
class ProxyQuestionService final : public IQuestionServiceProxy, public std::enable_shared_from_this<ProxyQuestionService> {
public:
    ProxyQuestionService(std::shared_ptr<IQuestionService> xLevel, std::shared_ptr<ITopicQuestionService> topics,
                         std::shared_ptr<IQuestionService> easy, std::function<void(bool)> showWaiting,
                         std::shared_ptr<QlvQuestionService> windows = nullptr,  // for queries that have one
                         std::shared_ptr<IImageService> images = nullptr);       // where pictures are to be there before their question
    // showWaiting: true once somebody has waited for a question for a moment, false when nobody does any more.
    static std::shared_ptr<ProxyQuestionService> Over(const QuestionBackend& backend, std::shared_ptr<IImageService> images,
                                                      std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<ITopicQuestionService> topics,
                                                      std::function<void(bool)> showWaiting);

    void MarkTopicAnswered(const std::string& questionId, const std::string& topicId, bool answeredCorrect) override;
    void MarkAnswered(const QuestionPtr& question, QuestionCategory category, QuestionDifficulty difficulty, bool correct) override;
    void Prepare(const QuestionQuery& query) override;
    Observable<QuestionPtr> GetQuestionFor(const QuestionQuery& query) override { return Fetch(query, false); }
    Observable<QuestionPtr> GetNormalQuestionFor(const QuestionQuery& query) override { return Fetch(query, true); }
    Observable<QuestionError> OnError() override { return _errors.AsObservable(); }
    void CleanQuestionRepositories() override;

private:
    IQuestionService& ServiceFor(QuestionDifficulty difficulty) { return difficulty == QuestionDifficulty::Easiest ? *_easy : *_xLevel; }
    Observable<QuestionPtr> Route(const QuestionQuery& query, bool normal);
    Observable<QuestionPtr> WithPicture(const QuestionPtr& question, const QuestionQuery& query);
    Observable<QuestionPtr> Fetch(const QuestionQuery& query, bool normal);
    void Ask(const QuestionQuery& query, bool normal, const Emitter<QuestionPtr>& requester);
    void CountAsking(int more);

    std::shared_ptr<IQuestionService> _xLevel;
    std::shared_ptr<ITopicQuestionService> _topics;
    std::shared_ptr<IQuestionService> _easy;
    std::function<void(bool)> _showWaiting;
    std::shared_ptr<QlvQuestionService> _windows;
    std::shared_ptr<IImageService> _images;
    Subject<QuestionError> _errors;
    int _asking = 0;
    Disposer _patience;
    Lifetime _life;
};

}  // namespace Vandrel::Trivia
