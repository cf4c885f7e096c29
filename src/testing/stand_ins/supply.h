#pragma once

#include "streams/scheduler.h"
#include "trivia/question_service.h"

namespace Vandrel::Trivia {

// Questions whose right answer is "yes"; they take as long as the server does.
struct Supply : IQuestionServiceProxy {
    double seconds = 0;
    Observable<QuestionPtr> Next() const {
        const QuestionPtr question = std::make_shared<Question>(std::string("q"), std::string("yes"), TriviaClue{"?"},
                                                                TriviaMetaData{"en", {"no"}, 0}, std::string("normal"), Maybe<std::string>());
        return seconds > 0 ? Timer(TimeSpan::FromSeconds(seconds)).Select([question] { return question; })
                           : Observable<QuestionPtr>::Return(question);
    }
    void MarkTopicAnswered(const std::string&, const std::string&, bool) override {}
    void MarkAnswered(const QuestionPtr&, QuestionCategory, QuestionDifficulty, bool) override {}
    void Prepare(const QuestionQuery&) override {}
    Observable<QuestionPtr> GetQuestionFor(const QuestionQuery&) override { return Next(); }
    Observable<QuestionPtr> GetNormalQuestionFor(const QuestionQuery&) override { return Next(); }
    Observable<QuestionError> OnError() override { return Observable<QuestionError>::Never(); }
    void CleanQuestionRepositories() override {}
};

}  // namespace Vandrel::Trivia
