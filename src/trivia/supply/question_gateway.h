#pragma once

#include "streams/observable.h"
#include "trivia/question.h"

namespace Vandrel {
class IWebClient;
}

namespace Vandrel::Trivia {

// Where questions are asked for. What may change while the program runs is read for each request.
struct QuestionBackend {
    std::shared_ptr<IWebClient> Client;
    std::function<std::string()> Url, GameId, UserId, Language, Region;
};

struct CategoryDetail {
    QuestionCategory Name = QuestionCategory::None;
    int Amount = 0;
};

struct CategoryRequestDTO {
    Trivia::CategoryDetail CategoryDetail;
    bool IsFTUE = false;  // only older servers are told, and which ones whoever asks has already
    Maybe<std::string> Difficulty;
    std::vector<std::string> IgnoredIds;
};

// A failed request gives one invalid question, and is an error only when the session is over; a failed answer is lost.
class IQuestionGateway {
public:
    virtual ~IQuestionGateway() = default;
    Observable<std::vector<QuestionPtr>> GetNormalTrivias(const CategoryRequestDTO& request) { return GetTrivias(request, TriviaType::Normal); }
    Observable<std::vector<QuestionPtr>> GetImageTrivias(const CategoryRequestDTO& request) { return GetTrivias(request, TriviaType::Image); }
    virtual Observable<std::vector<QuestionPtr>> GetTrivias(const CategoryRequestDTO& request, TriviaType type) = 0;
    virtual Observable<Unit> AnswerQuestion(const std::string& questionId, bool answeredCorrect) = 0;
};

class QuestionApi final : public IQuestionGateway {
public:
    explicit QuestionApi(QuestionBackend backend) : _backend(std::move(backend)) {}
    Observable<std::vector<QuestionPtr>> GetTrivias(const CategoryRequestDTO& request, TriviaType type) override;
    Observable<Unit> AnswerQuestion(const std::string& questionId, bool answeredCorrect) override;

private:
    QuestionBackend _backend;
};

// The temple's questions have addresses of their own, on newer and on older servers.
class TempleQuestionApi final : public IQuestionGateway {
public:
    TempleQuestionApi(QuestionBackend backend, std::function<bool()> isUsingNewQuestionServer)
        : _backend(std::move(backend)), _isUsingNewQuestionServer(std::move(isUsingNewQuestionServer)) {}
    Observable<std::vector<QuestionPtr>> GetTrivias(const CategoryRequestDTO& request, TriviaType type) override;
    Observable<Unit> AnswerQuestion(const std::string& questionId, bool answeredCorrect) override;

private:
    QuestionBackend _backend;
    std::function<bool()> _isUsingNewQuestionServer;
};

class TopicQuestionApi final {
public:
    explicit TopicQuestionApi(QuestionBackend backend) : _backend(std::move(backend)) {}
    Observable<std::vector<QuestionPtr>> GetQuestion(const std::string& topic, int amount);  // with pictures
    Observable<Unit> AnswerQuestion(const std::string& topicId, const std::string& questionId, bool answeredCorrect);

private:
    QuestionBackend _backend;
};

// A few questions of whatever category, within a window of difficulty. Their answers are told under a code of their own.
class QlvQuestionApiGateway final {
public:
    explicit QlvQuestionApiGateway(QuestionBackend backend);
    Observable<std::vector<QuestionPtr>> GetQuestions(const QlvDifficultyConfig& window, TriviaType type) const;
    Observable<Unit> MarkQuestionAnswered(const std::string& questionId, bool answeredCorrect) {
        return _answers.AnswerQuestion(questionId, answeredCorrect);
    }

private:
    QuestionBackend _backend;
    QuestionApi _answers;
};

}  // namespace Vandrel::Trivia
