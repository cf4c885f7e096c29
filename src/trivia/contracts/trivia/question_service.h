#pragma once

#include "engine/field.h"
#include "foundation/accessor.h"
#include "streams/observable.h"
#include "trivia/question.h"

namespace Vandrel {
class INotifyEvent;
}

namespace Vandrel::Trivia {

// Why a question could not be had, what tries again, and what ends the wait: whoever asked gets a GaveUp.
struct QuestionError {
    std::exception_ptr Exception;
    std::function<void()> Retry, GiveUp;
};

// The player didn't want to wait for a connection any longer.
class GaveUp : public std::runtime_error {
public:
    GaveUp() : std::runtime_error("the player didn't wait for it") {}
};

// Through which every mode gets its questions. A requester gets exactly one, possibly after failures and retries, or a GaveUp.
class IQuestionServiceProxy {
public:
    virtual ~IQuestionServiceProxy() = default;
    virtual void MarkTopicAnswered(const std::string& questionId, const std::string& topicId, bool answeredCorrect) = 0;
    virtual void MarkAnswered(const QuestionPtr& question, QuestionCategory category, QuestionDifficulty difficulty, bool correct) = 0;
    virtual void Prepare(const QuestionQuery& query) = 0;  // of a category that is about to be asked, so that nobody waits for its first question
    virtual Observable<QuestionPtr> GetQuestionFor(const QuestionQuery& query) = 0;
    virtual Observable<QuestionPtr> GetNormalQuestionFor(const QuestionQuery& query) = 0;  // without a picture
    virtual Observable<QuestionError> OnError() = 0;
    virtual void CleanQuestionRepositories() = 0;
};

class NoQuestionsException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class ImageDownloadException : public std::runtime_error {
public:
    explicit ImageDownloadException(const std::string& imageUrl) : std::runtime_error("picture not loaded"), ImageUrl(imageUrl) {}
    std::string ImageUrl;
};

class IImageService {
public:
    virtual ~IImageService() = default;
    virtual Observable<Sprite> LoadImage(const std::string& imageUrl) = 0;
};

// Tells analytics why questions or their pictures couldn't be loaded.
void TrackQuestionsError(INotifyEvent& notifyEvent, const std::exception_ptr& error);

class IShuffleQuestionAnswers {
public:
    virtual ~IShuffleQuestionAnswers() = default;
    virtual std::vector<std::string> Execute(const QuestionPtr& question) = 0;
};

}  // namespace Vandrel::Trivia

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Trivia::IQuestionServiceProxy> QuestionManager{"ServiceProvider.QuestionManager"};
inline constexpr Accessor<Trivia::IQuestionServiceProxy> TempleQuestionManager{"ServiceProvider.TempleQuestionManager"};
inline constexpr Accessor<Trivia::IImageService> ImageService{"ServiceProvider.ImageService"};
inline constexpr Accessor<Trivia::IShuffleQuestionAnswers> ShuffleQuestionAnswers{"ServiceProvider.ShuffleQuestionAnswers"};
}  // namespace Vandrel::ServiceProvider
