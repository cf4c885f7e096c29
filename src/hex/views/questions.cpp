#include "views/questions.h"

#include "engine/application.h"

namespace Vandrel::Hex {

using Trivia::IQuestionView;
using Trivia::QuestionPtr;
using Trivia::QuestionQuery;

namespace {
constexpr int PictureAttempts = 3;  // then a question without one
constexpr int NoRetries = -1;
}  // namespace

void QuestionsOverTheMap::SetMap(const Ref<UnityHexagonMapContent>& map) {
    const auto uncover = [map] { return Observable<Unit>::Start([map] { map->SetCovered(false); }); };
    _view = _screens->CreateView(map->QuestionsParent(), {.CenterCamera = uncover, .HideRoulette = [map] { map->SetCovered(true); }});
}

QuestionQuery QuestionsOverTheMap::QueryOf(Category category) const {
    return {Trivia::ToQuestionCategory(ToCategoryString(category)), _levels->GetDifficultyForLevel(_player->Get().Level)};
}

void QuestionsOverTheMap::InitializeQuestions() {
    for (const Category category : GetAllCategories()) _questions->Prepare(QueryOf(category));
}

Observable<QuestionAnsweredEvent> QuestionsOverTheMap::ShowQuestion(Category category, bool) { return Ask(QueryOf(category), category); }
Observable<QuestionAnsweredEvent> QuestionsOverTheMap::ShowTopicQuestion(const std::string& topicId, bool) {
    const Category any = GetAllCategories()[std::size_t(Random::Below(int(GetAllCategories().size())))];
    return Ask(topicId.empty() ? QueryOf(any) : QuestionQuery(topicId), any);
}

Observable<QuestionAnsweredEvent> QuestionsOverTheMap::Ask(const QuestionQuery& query, Category category) {
    return Observable<QuestionAnsweredEvent>::Create([this, query, category](const Emitter<QuestionAnsweredEvent>& answers) {
               RunRoutine([this, query, category, answers] { return Ask(query, category, answers); })
                   .Subscribe(
                       answers, {}, [answers](const std::exception_ptr& error) { answers.OnError(error); }, [answers] { answers.OnCompleted(); });
           })
        .BoundTo(_life);
}

Routine QuestionsOverTheMap::Ask(QuestionQuery query, Category category, Emitter<QuestionAnsweredEvent> answers) {
    _view->InitializeStreakView(1);
    _view->UpdateTotalQuestionsWith(1);
    _view->ResetCurrentStreak();
    Maybe<bool> answer;
    for (int picturesMissed = 0; !answer; ++picturesMissed) {
        try {
            answer = (co_await AskOnce(query, picturesMissed >= PictureAttempts)).ValueOr(false);
        } catch (const Trivia::ImageDownloadException&) {
            if (picturesMissed >= PictureAttempts) throw;
        }
    }
    co_await _view->Hide();
    answers.OnNext({*answer, category});
}

Observable<bool> QuestionsOverTheMap::AskOnce(const QuestionQuery& query, bool withoutPicture) {
    const Observable<QuestionPtr> question = withoutPicture ? _questions->GetNormalQuestionFor(query) : _questions->GetQuestionFor(query);
    return question.SelectMany([view = _view, query](const QuestionPtr& next) {
        return view->Show(next, query, false, false, false).ContinueWith([view] { return view->OnAnswer(NoRetries); });
    });
}

}  // namespace Vandrel::Hex
